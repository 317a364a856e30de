namespace Quorvale;

/// <summary>Who has one of the seven places, batters first, and who waits in the pavilion.</summary>
public sealed class SquadOrder
{
    public const int Batters = TeamDataHolder.Batters, Bowlers = 3;

    private readonly CharacterFixedData?[] places = new CharacterFixedData?[Batters + Bowlers];
    private readonly List<CharacterFixedData> pavilion = [];

    /// <summary>The player makes room for others. Before that a place without anybody is none.</summary>
    private bool hasTakenOut;

    /// <summary>Nobody, where a place is free.</summary>
    public IReadOnlyList<CharacterFixedData?> Places => places;
    public IReadOnlyList<CharacterFixedData> Pavilion => pavilion;
    public bool HasFreePlace => hasTakenOut && Array.Exists(places, static each => each == null);

    public void Fill(IEnumerable<CharacterFixedData?> members, IEnumerable<CharacterFixedData> others)
    {
        Array.Clear(places);
        var i = 0;
        foreach (var each in members.Take(places.Length)) places[i++] = each;
        pavilion.Clear();
        pavilion.AddRange(others.Where(each => !places.Contains(each)));
        hasTakenOut = HasFreePlace;
    }

    public void Swap(CharacterFixedData one, CharacterFixedData other)
    {
        for (var i = 0; i < places.Length; i++) places[i] = Other(places[i]);
        for (var i = 0; i < pavilion.Count; i++) pavilion[i] = Other(pavilion[i])!;

        CharacterFixedData? Other(CharacterFixedData? each) => each == one ? other : each == other ? one : each;
    }

    public void TakeOut(CharacterFixedData legend)
    {
        places[Array.IndexOf(places, legend)] = null;
        pavilion.Insert(0, legend);
        hasTakenOut = true;
    }

    /// <summary>He comes out of the pavilion.</summary>
    public void Put(CharacterFixedData legend, int place)
    {
        pavilion.Remove(legend);
        places[place] = legend;
        hasTakenOut = HasFreePlace;
    }

    public bool IsFree(int place) => hasTakenOut && places[place] == null;

    /// <summary>The first place for one of his kind; -1 without one.</summary>
    public int PlaceFor(CharacterFixedData legend) => HasFreePlace ? Enumerable.Range(0, places.Length).FirstOrDefault(i => IsFreeFor(i, legend), -1) : -1;

    public bool IsFreeFor(int place, CharacterFixedData legend) => IsFree(place) && place < Batters == legend.isbatsman;
}
