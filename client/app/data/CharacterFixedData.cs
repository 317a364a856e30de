namespace Quorvale;

/// <summary>Who a legend is. What never changes about him stands here; what the backend says and what the player made of him, in the other file.</summary>
public sealed partial class CharacterFixedData
{
    public string id = "";

    /// <summary>As the backend calls him.</summary>
    public string mCharacterName = "";

    /// <summary>The file of his figure, whatever he is called.</summary>
    public string Model { get; init; } = "";

    public CharacterId mCharacterId = CharacterId.None;
    public CharacterType mCharacterType;
    public CharacterRigType rigType;
    public BowlingClass mBowlingClass = BowlingClass.eNone;
    public BattingClass mBattingClass = BattingClass.eNone;
    public BowllingStyle mBowlingStyle;
    public CharacterHeightType mCharacterHeightType;

    /// <summary>Metres, from his soles to the top of his head.</summary>
    public float Height { get; init; }
    public bool isLefty;
    public AbilityType mAbilityType;
}
