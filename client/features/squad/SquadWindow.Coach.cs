using Quorvale.Engine;

namespace Quorvale;

// The place beside the bowlers: whoever is looked at stands there; else the coach, who speaks up once for each new thing to try; else the fielders.
public sealed partial class SquadWindow
{
    private SquadCoach squadCoach = null!;
    private LegendNote note = null!;

    private void BuildCorner(Panel corner)
    {
        squadCoach = new SquadCoach(corner);
        note = new LegendNote(corner.Parent!) { Place = corner.Place };
        note.Tell(null, null);
        board.Considered += (who, insteadOf) =>
        {
            note.Tell(who, insteadOf);
            ShareCorner();
        };
    }

    private void ShareCorner()
    {
        var isFree = note.Legend == null;
        // Whoever touches a legend is done with the fielders.
        if (!isFree) academy.PutBack();
        board.Corner.SetActive(isFree && (squadCoach.IsSpeaking || academy.HasRoom));
        academy.MayShowCard = isFree && !squadCoach.IsSpeaking;
    }

    private void SquadTutorial()
    {
        HideCoach();
        var told = Me.myUser.Ftue;
        // The first bowler is the player's own find.
        if (told.Upgrade == 0 && board.CardWhere(ePlacement.Squad, each => each.IsUpgradable && each != board.Places[SquadManager.FirstBowler]) is { } ready)
            Tell($"{ready.Legend.mCharacterName} IS READY FOR AN <color=#7BE04A>UPGRADE</color>\nTAP TO SELECT THE CARD", ready, LessonProgress.Upgrade);
        // Somebody who is led on to his first match has no eye for it yet.
        else if (told is { Upgrade: 2, Academy: 0 } && !LobbyGuide.IsNeeded)
        {
            const string words = "IMPROVE YOUR SQUAD'S FIELDING BY <color=#7BE04A>UPGRADING</color> LEGENDS!";
            Tell(words, null, LessonProgress.Academy);
            if (!academy.HasRoom) Ask(words, "SHOW ME", () =>
            {
                HideCoach();
                academy.OnClickAcademyExpandManual(isOut: true);
            });
        }
        else if (told.Swipe == 0 && board.CardWhere(ePlacement.Pavillion, static each => !each.locked) is { } fresh)
        {
            Tell($"{fresh.Legend.mCharacterName} IS UNLOCKED!\nSWAP {(fresh.Legend.rigType == CharacterRigType.FemaleBody ? "HER" : "HIM")} TO YOUR SQUAD",
                fresh, LessonProgress.Swipe);
            board.ShowTheWay(fresh);
        }
    }

    private void Tell(string text, PlayerCard? card, int step)
    {
        squadCoach.ShowCoach(text, card);
        ShareCorner();
        _ = Me.Lessons.UpdateSquadFtueAsync(step, 1);
    }

    private void Ask(string question, string yes, Action answered)
    {
        squadCoach.Ask(question, yes, answered);
        ShareCorner();
    }

    private void HideCoach()
    {
        board.Air.StopShowing();
        squadCoach.HideCoach($"These seven play {(m_currentTab == Indoor ? "in the halls" : "outdoors")}. Drag cards to swap them.");
        ShareCorner();
    }
}
