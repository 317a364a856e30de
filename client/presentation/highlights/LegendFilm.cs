using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale;

public enum VideoPlayerInfoType { Ability, SignatureShot, VariationBall }

/// <summary>
/// assets/data/legend-films.json: two balls for each legend, in which he does what only he can. Nothing is filmed here either: they are played
/// again. "bench -- films" looks for new ones.
/// </summary>
/// <param name="Ball">A <see cref="HighlightData"/>.</param>
public sealed record LegendFilm(CharacterId Legend, VideoPlayerInfoType Shows, JsonElement Ball)
{
    /// <summary>Everybody has been there.</summary>
    public const StadiumName Ground = StadiumName.Outdoor_Mumbai;

    private const string Opponent = "COACH";

    public static LegendFilm Of(CharacterId legend, VideoPlayerInfoType shows) =>
        Array.Find(Tables.Get<LegendFilm[]>("legend-films"), each => each.Legend == legend && each.Shows == shows)!;

    /// <summary>His ability, and his own shot or ball.</summary>
    public static VideoPlayerInfoType[] AllOf(CharacterId legend) =>
        [VideoPlayerInfoType.Ability, IsBatter(legend) ? VideoPlayerInfoType.SignatureShot : VideoPlayerInfoType.VariationBall];

    /// <summary>A match of this one ball.</summary>
    public HighlightDataHolder ToMatch()
    {
        var (ours, theirs) = SidesOf(Legend);
        var match = new HighlightDataHolder
        {
            mStadiumName = Ground, mMyTeamData = new(ours), mOpponentTeamData = new(theirs), mOpponentName = Opponent,
            // The sun is high.
            mBowledFirst = !IsBatter(Legend),
        };
        HighlightManager.Of(SideOf(Legend), match).Add(Ball.Deserialize<HighlightData>(HighlightManager.Fields)!);
        return match;
    }

    public static HighlightsInningFor SideOf(CharacterId hero) => IsBatter(hero) ? HighlightsInningFor.eMeAsBatter : HighlightsInningFor.eMeAsBowler;

    /// <summary>He comes first, and with him those with whom everybody begins; against him play others.</summary>
    public static (TeamDataHolder Ours, TeamDataHolder Theirs) SidesOf(CharacterId hero)
    {
        var ours = Squad([hero, .. Constants.DefaultCharacters]);
        return (Side(ours), Side(Squad(Enum.GetValues<CharacterId>().Where(Legends.Knows).Except(ours))));

        static CharacterId[] Squad(IEnumerable<CharacterId> from) =>
        [
            .. from.Distinct().Where(IsBatter).Take(TeamDataHolder.Batters),
            .. from.Distinct().Where(static each => !IsBatter(each)).Take(Constants.DefaultCharacters.Count - TeamDataHolder.Batters),
        ];

        static TeamDataHolder Side(CharacterId[] who) => new()
        {
            characterSharedDataList = [.. who.Select(static each =>
                new CharacterSharedData(each, 1, Legends.Get(each).characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset()))],
        };
    }

    private static bool IsBatter(CharacterId who) => Legends.Get(who).mCharacterType != CharacterType.eBowler;
}
