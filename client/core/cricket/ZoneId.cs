namespace Quorvale;

/// <summary>Eight sectors around the striker, clockwise from straight down the pitch, in the striker's own frame.</summary>
public enum ZoneId { eZone1, eZone2, eZone3, eZone4, eZone5, eZone6, eZone7, eZone8 }
