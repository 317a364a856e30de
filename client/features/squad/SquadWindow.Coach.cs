using Quorvale.Engine;

namespace Quorvale;

// The coach has a place beside the bowlers. He speaks up when there is something new to try, once for each thing.
public sealed partial class SquadWindow
{
    private static readonly Place WholeWord = Place.Top(138, 210, 124), ShortWord = Place.Top(84, 210, 90);

    private static readonly Place WholeFace = Place.Top(12, 120, 120), ShortFace = Place.Top(8, 76, 76);

    private const int AcademyStep = 0, SwipeStep = 1, UpgradeStep = 2;

    private Label coachText = null!;
    private Image coachFace = null!;
    private PlayerCard? pointedAt;

    private void BuildCorner(Panel corner)
    {
        coachFace = new Image(corner, "face_" + TutorialV2Controller.tutorialData.Coach) { Place = WholeFace, Radius = 24 };
        coachText = new Label(corner, "", Style.Note, Colour.White) { Place = WholeWord, Wrap = true, TextSize = 24 };
        copy = new Button(corner, "", OnClickCopySquadBtn, Role.Plain) { Place = Place.AlongBottom(74, 12, 4, 4), Style = Style.Note, Name = "copy squad" };
        both = new Button(corner, "", JoinOtherSquad, Role.Gain) { Place = Place.AlongBottom(84, 92, 4, 4), Style = Style.Tag, Name = "both squads" };
    }

    private void SquadTutorial()
    {
        HideCoach();
        var told = Me.myUser.Ftue;
        // The first bowler is the player's own find.
        if (told.Upgrade == 0 && board.CardWhere(ePlacement.Squad, each => each.IsUpgradable && each != board.Places[SquadManager.FirstBowler]) is { } ready)
            Tell($"{ready.Legend.mCharacterName} IS READY FOR AN <color=#7BE04A>UPGRADE</color>\nTAP TO SELECT THE CARD", ready, UpgradeStep);
        // Somebody who is led on to his first match has no eye for it yet.
        else if (told is { Upgrade: 2, Academy: 0 } && !LobbyGuide.IsNeeded)
        {
            Tell("IMPROVE YOUR SQUAD'S FIELDING BY <color=#7BE04A>UPGRADING</color> LEGENDS!", null, AcademyStep);
            academy.Beckon();
        }
        else if (told.Swipe == 0 && board.CardWhere(ePlacement.Pavillion, static each => !each.locked) is { } fresh)
        {
            Tell($"{fresh.Legend.mCharacterName} IS UNLOCKED!\nSWAP {(fresh.Legend.rigType == CharacterRigType.FemaleBody ? "HER" : "HIM")} TO YOUR SQUAD", fresh, SwipeStep);
            board.ShowTheWay(fresh);
        }
    }

    private void Tell(string text, PlayerCard? card, int step)
    {
        coachText.Text = text;
        pointedAt = card;
        if (card != null) card.Add<Beckoning>();
        board.Corner.Punch(1.06f, 0.3f);
        _ = Me.UpdateSquadFtueAsync(step, 1);
    }

    private void HideCoach()
    {
        board.StopShowing();
        pointedAt.OrNull()?.Get<Beckoning>()?.Destroy();
        pointedAt = null;
        both.SetActive(false);
        (coachText.Place, coachFace.Place) = (WholeWord, WholeFace);
        coachText.Text = m_currentTab == Indoor ? "These seven play in the halls." : "These seven play outdoors.";
    }

    /// <summary>Hops until he is touched.</summary>
    private sealed class Beckoning : Component
    {
        protected override void OnUpdate()
        {
            var time = (float)(Time.RealNow % 1.6);
            ((Widget)Object).At = ((Widget)Object).At with { Y = Rest + (time < 0.5f ? 22 * MathF.Sin(time / 0.5f * MathF.PI) : 0) };
        }

        private float Rest { get; set; }
        protected override void OnCreated() => Rest = ((Widget)Object).At.Y;
        protected override void OnDisabled() => ((Widget)Object).At = ((Widget)Object).At with { Y = Rest };
    }
}
