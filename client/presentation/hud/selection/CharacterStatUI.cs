using Quorvale.Engine;

namespace Quorvale;

/// <summary>A legend who can be chosen, and what kind of player he is.</summary>
public sealed class CharacterStatUI : Widget
{
    private const float Swing = 1.6f, Large = 1.29f, Larger = 1.34f;

    private readonly string ability, standing;

    /// <param name="figures">What he has done in this match so far.</param>
    public CharacterStatUI(SceneObject parent, CharacterSharedData player, PitchConditionsManager pitch, bool isOurs = true, string figures = "")
        : base(parent, "legend to choose")
    {
        Who = player.mCharacterId;
        OwnSize = new(232 * Large, 356 * Large);
        var legend = Legends.Get(Who);
        Legend = new LegendCard(this, legend.mCharacterName.ToUpperInvariant())
        {
            Place = Place.Centre(), Scale = Large, Name = $"choose {Who}", Portrait = Portrait.Of(Who, isOurs),
            Rarity = PlayerCardInfo.RoleOf(legend.characterRarity),
            Level = player.mCurrentcharUpgradeLevelAfterCap, IsCapped = player.mCurrentcharUpgradeLevelAfterCap < player.mCurrentCharUpgradeLevel,
            Skill = legend.SkillAt(player.mCurrentcharUpgradeLevelAfterCap), Needed = 0, Bats = legend.mBowlingClass == BowlingClass.eNone,
            Kind = legend.class_.ToUpperInvariant(),
        };
        (ability, standing) = (legend.abilityName.ToUpperInvariant(), $"{figures}\n{pitch.AdvantageOf(legend)}".Trim());
        Rank = "";
    }

    public CharacterId Who { get; }
    public LegendCard Legend { get; }

    /// <summary>He asks to be chosen.</summary>
    public bool IsShaking { get; set; }

    public bool IsChosen
    {
        get => Legend.IsChosen;
        set
        {
            Legend.IsChosen = value;
            Legend.ScaleTo(value ? Larger : Large, 0.12f).InRealTime();
        }
    }

    /// <summary>Where he stands among the chosen, if that matters. What only he can do is named in any case.</summary>
    public string Rank { set => Legend.Flag = $"{ability}\n{(value.Length > 0 ? value : standing)}".Trim(); }

    protected override void Draw(Brush brush) => Legend.Turn = IsShaking ? Swing * MathF.Sin((float)Time.RealNow * 5 + (int)Who) : 0;
}
