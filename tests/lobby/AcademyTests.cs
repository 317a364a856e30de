/*
 * Walks a newcomer through the academy window and compares what its level cards show, say and pay
 * with the session and the game's data. The tests come into the lobby first, because session and
 * data are read from there on. After the network has advanced, the player's game is entered again
 * before Game.All is asked for cards or characters.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class AcademyTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void Whatever_a_level_teaches_is_shown_and_the_lobby_keeps_its_light()
    {
        player.ComeIntoLobby();
        // Kept from before the window opens, to prove at the end that the academy's own light has
        // not stayed behind in the lobby.
        var day = Surroundings.Current;
        Doors.Open(UIController.UIWindowName.AcademyV2Window);
        player.Network.Advance(1);
        var seen = 0;
        foreach (var level in Game.All<AcademyV2Reward>().OrderBy(static each => each.Milestone.Level).ToArray())
        {
            player.Game.Enter();
            level.Click();
            // Long enough to catch a ball, and to get ready for the next one.
            player.Network.Advance(6);
            player.Game.Enter();
            // Counts levels rather than characters: one active character is enough for a level.
            if (Game.All<Character>().Any(static each => each.Object.IsActive)) seen++;
        }
        Assert.InRange(seen, 12, 20);
        player.Press("back");
        player.See("PLAY");
        Assert.Equal((day.SunFrom, day.SkyTop), (Surroundings.Current.SunFrom, Surroundings.Current.SkyTop));
        // A complaint that names the sound card is let through; any other fails the test.
        Assert.DoesNotContain(player.Complaints, static text => !text.Contains("sound card"));
    }

    [Fact]
    public void Whoever_has_looked_elsewhere_finds_the_level_that_he_has_left()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.AcademyV2Window);
        player.Press("LEVEL 5");
        player.Press("more gem");
        player.Press("back");
        player.See("LEVEL 5");
        // Single also fails when two cards are chosen at once.
        Assert.Equal(5, Game.All<AcademyV2Reward>().Single(static each => each.IsChosen).Milestone.Level);
    }

    [Fact]
    public void Whoever_rises_by_two_levels_at_once_sees_what_each_has_taught()
    {
        player.ComeIntoLobby();
        // The session already stands at level 3 while the window is told that the old level was 1,
        // so it has to go through 1, 2 and 3.
        UserSession.Instance.AcademyLevel = 3;
        Doors.Open(UIController.UIWindowName.AcademyV2Window, new AcademyV2WindowProperties(oldLevel: 1, oldXp: 19));
        var seen = new List<int>();
        player.Network.AdvanceUntil(() =>
        {
            player.Game.Enter();
            // Notes a card the first time it is found chosen, so the list keeps the order in which
            // levels were shown. Should fewer than three appear in ten seconds, the comparison
            // below fails.
            if (Game.All<AcademyV2Reward>().FirstOrDefault(static each => each.IsChosen) is { } card && !seen.Contains(card.Milestone.Level))
                seen.Add(card.Milestone.Level);
            return seen.Count == 3;
        }, 10);
        Assert.Equal([1, 2, 3], seen);
    }

    [Fact]
    public void Each_level_of_the_academy_teaches_as_much_as_its_card_says()
    {
        player.ComeIntoLobby();
        // A level is measured against the one before it, so the first milestone is left out.
        Assert.All(DataContainer.Instance.academyHolder.MilestoneList.Skip(1), static milestone =>
        {
            var (kind, level) = (AcademyPerks.KindOf(milestone), (int)milestone.Level);
            // Counts the fielding points still locked at a level; negative entries are no points.
            int Closed(int at) => AttributeLevelValueHolder.LockedFieldPoints(at, kind == AcademyV2RewardType.Outdoor_Fielding_Slot)
                .Count(static point => point >= 0);
            // For slots, the gain is how many fewer points are locked than a level earlier. For
            // animations, it is the moves that have left the unlearnt list. For other kinds, it is
            // the rise in value.
            var taught = kind switch
            {
                AcademyV2RewardType.Outdoor_Fielding_Slot or AcademyV2RewardType.Indoor_Fielding_Slot => Closed(level - 1) - Closed(level),
                AcademyV2RewardType.Animation =>
                    AttributeLevelValueHolder.Fielding(level - 1)!.Unlearnt!.Except(AttributeLevelValueHolder.Fielding(level)!.Unlearnt!).Count(),
                _ => AcademyPerks.ValueOf(kind, level) - AcademyPerks.ValueOf(kind, level - 1),
            };
            // Keeps only the digits of the last reward's name, so a name with "+4%" in it is
            // compared as "4".
            Assert.Equal(new string([.. milestone.AcademyRewards[^1].DisplayName.Where(char.IsDigit)]), $"{taught}");
        });
    }

    [Fact]
    public void The_academy_teaches_and_pays_nothing()
    {
        player.ComeIntoLobby();
        player.GiveCards(UserSession.Instance.Squad[0], 0, academy: 3);
        var coins = UserSession.Instance.Coins;
        player.Press("academy");
        player.See("academy level 3");
        player.Press("academy level 2");
        player.See("+4% SAFE HANDS ON THE GROUND");
        // Claiming a level that he has reached must succeed and still bring an empty list, with
        // the coins unchanged.
        var claim = UserSession.Instance.Claims.ClaimProgressRewards(ProgressTrack.Academy, 2);
        Assert.True(player.Network.AdvanceUntil(() => claim.IsCompleted));
        Assert.Equal([], claim.Result!);
        Assert.Equal(coins, UserSession.Instance.Coins);
    }
}
