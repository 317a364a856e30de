using Quorvale.Engine;

namespace Quorvale;

// The coach speaks up when there is something new to try, once for each thing.
public sealed partial class SquadWindow
{
    private const int AcademyStep = 0, SwipeStep = 1, UpgradeStep = 2;

    private SquadCoach squadCoach = null!;
    private LegendNote note = null!;

    private void BuildCorner(Panel corner)
    {
        squadCoach = new SquadCoach(corner);
        copy = new Button(corner, "", OnClickCopySquadBtn, Role.Plain) { Place = Place.AlongBottom(74, 12, 4, 4), Style = Style.Note, Name = "copy squad" };
        note = new LegendNote(corner.Parent!) { Place = corner.Place };
        note.Tell(null, null);
        board.Considered += (who, insteadOf) =>
        {
            note.Tell(who, insteadOf);
            corner.SetActive(who == null);
        };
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
        squadCoach.ShowCoach(text, card);
        _ = Me.UpdateSquadFtueAsync(step, 1);
    }

    private void HideCoach()
    {
        board.StopShowing();
        both.SetActive(false);
        squadCoach.HideCoach($"These seven play {(m_currentTab == Indoor ? "in the halls" : "outdoors")}. Drag cards to swap them.");
    }
}
