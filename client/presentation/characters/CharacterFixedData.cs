/*
 * Carries a legend's identity, classes and build from Legends, which fills one per table row and
 * hands out that same object, so a change to it is shared.
 */
namespace Quorvale.Presentation;

/// <summary>What never changes about a legend.</summary>
public sealed class CharacterFixedData
{
    public string id = "";
    public string mCharacterName = "";
    public CharacterId mCharacterId = CharacterId.None;
    public CharacterType mCharacterType;
    public CharacterRigType rigType;
    public BowlingClass mBowlingClass = BowlingClass.eNone;
    public BattingClass mBattingClass = BattingClass.eNone;
    public BowllingStyle mBowlingStyle;
    public CharacterHeightType mCharacterHeightType;
    public bool isLefty;
}
