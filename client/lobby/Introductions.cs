using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Somebody who has never held a bat finds his squad, his kits, his friends and PLAY. With each match that he has played something comes along, and
/// says what it is for: one thing at a time, and whoever waits to join first.
/// </summary>
public sealed class Introductions(LobbyWindow lobby, IReadOnlyList<LobbyTile> tiles)
{
    private const string Met = "LobbyMet_", Money = "Money", RoadTold = "TrophyVanishText";
    private const int MatchesBeforeProfile = 2;
    private const float SecondsToArrive = 0.9f;

    private static UserSession Me => UserSession.Instance;
    private static HudPanel? Hud => UIFrame.Instance!.GetPanel<HudPanel>(nameof(HudPanel));

    public void Begin()
    {
        if (FirstLegend.Waits && Find<LegendTile>() is { ActiveSelf: true } legend)
            Introduce(legend, $"You've won a new legend: {FirstLegend.Who?.mCharacterName} is waiting here!");
        else if (FirstLegend.Waits && Preferences.GetInt(RoadTold) == 0) TellOfRoad();
        else if (Me.PlayerType == LobbyTile.NewHere
            && tiles.FirstOrDefault(static each => each.Words.Length > 0 && each.IsHere && Preferences.GetInt(Met + each.From) == 0) is { } news)
            Introduce(news, news.Words, Met + news.From);
        else if (AppConfig.Servers.IsHere && Me.MatchPlayed > 0 && Find<ShopTile>() is { ActiveSelf: true } shop && Preferences.GetInt(Met + Money) == 0)
            Introduce(shop, "You pay with what you win.\nNobody asks for real money here, ever.", Met + Money);
        else TellOfProfile();
    }

    public void IntroduceEvents() => Introduce(Find<EventTile>(), "EVENTS ARE OPEN!\nOnly runs count here. A new table and new prizes, every week.",
        Constants.PlayerPrefNames.EventModeDialogBoxShown);

    private T Find<T>() where T : LobbyTile => tiles.OfType<T>().Single();

    /// <summary>Something else may be told first, or lie over it by now; then he hears it the next time.</summary>
    private bool MayTell(Widget what) => lobby.IsQuiet && !BadgeCeremony.NewBadges.Any()
        && what.IsActive && ReferenceEquals(Game.Service<Canvases>().WidgetAt(what.Middle), what);

    /// <param name="once">Where it is kept that he has heard it.</param>
    private void Introduce(Widget what, string words, string? once = null) => lobby.After(SecondsToArrive, () =>
    {
        if (VanishTextPopUp.Instance.IsSaying || GenericToastMsg.Instance.IsTelling
            || UIFrame.Instance!.IsPanelOpen(nameof(UIController.UIPanelName.MissionToastMsgPanel)))
        {
            // One thing after the other.
            Introduce(what, words, once);
            return;
        }
        if (!MayTell(what)) return;
        if (once != null) Preferences.Set(once, 1);
        what.Punch(1.25f, 0.5f);
        var (isLeft, aside) = (what.Middle.X < lobby.Root.Middle.X, new Vector2(what.Width / 2 + 10, 0));
        VanishTextPopUp.Instance.ShowPopUp(isLeft ? VanishingPopupItemTypes.ArrowLeft : VanishingPopupItemTypes.ArrowRight, words,
            what.Middle + (isLeft ? aside : -aside), about: what);
    });

    /// <summary>Whoever went from match to match has never seen him in the lobby. Where something else is told, he hears it the next time.</summary>
    private void TellOfRoad() => lobby.After(SecondsToArrive + 0.2f, () =>
    {
        if (Hud is not { } hud || !MayTell(hud.Trophies) || VanishTextPopUp.Instance.Active) return;
        Preferences.Set(RoadTold, 1);
        hud.ShowTrophyVanishingObj($"You've won a new legend: {FirstLegend.Who?.mCharacterName} is waiting on your trophy road!");
    });

    /// <summary>Once, when there is nothing else to tell: nobody has to stay who he was at the start.</summary>
    private void TellOfProfile()
    {
        if (Me.MatchPlayed < MatchesBeforeProfile || Preferences.GetInt(Constants.PlayerPrefNames.EditPlayerProfile) != 0) return;
        lobby.After(SecondsToArrive, () =>
        {
            if (Hud is not { } hud || !MayTell(hud.Profile)) return;
            Preferences.Set(Constants.PlayerPrefNames.EditPlayerProfile, 1);
            hud.ShowVanishingText();
        });
    }
}
