using Api;
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>A player before the real screens, with the real backend behind a simulated network. He reads words and presses buttons.</summary>
public sealed class Newcomer : IDisposable
{
    /// <param name="network">Where he may meet others; a network of his own otherwise.</param>
    public Newcomer(SimulatedNetwork? network = null, int seed = 1)
    {
        (Network, this.seed) = (network ?? new SimulatedNetwork(), seed);
        Game = Start(null);
    }

    private readonly int seed;

    public SimulatedNetwork Network { get; }
    public Game Game { get; private set; }

    /// <summary>Warnings and errors that the game has logged.</summary>
    public List<string> Complaints { get; } = [];

    public void Dispose()
    {
        Log.Listener = null;
        Network.Dispose();
    }

    public void See(string words, double limit = 90)
    {
        if (!Network.AdvanceUntil(() => Sees(words), limit))
            throw new TimeoutException($"Nobody ever sees \"{words}\". Complaints: {string.Join(" | ", Complaints)}");
    }

    public void Press(string words, double limit = 90)
    {
        See(words, limit);
        // What is pressed has come to rest.
        Network.Advance(0.7);
        Game.Enter();
        Doorstep.Agree();
        Game.Press(words);
    }

    public bool Sees(string words)
    {
        Game.Enter();
        return Game.Sees(words);
    }

    public void ComeIntoLobby(string type = "CRICKET FAN")
    {
        Press("CONTINUE");
        Press("START PLAYING");
        Press(type);
        Press("CONFIRM");
        See("PLAY");
    }

    /// <summary>Looks at what he has got, without patience, and goes on.</summary>
    public void Collect()
    {
        Assert.True(Network.AdvanceUntil(() => Sees("SHOW ALL") || Sees("COLLECT"), 30), "There is nothing to collect.");
        // Each new legend comes before the end.
        while (Sees("SHOW ALL"))
        {
            Press("SHOW ALL");
            Network.Advance(0.5);
        }
        Press("COLLECT");
    }

    /// <summary>Tells the backend of a won match, as the match itself does, and comes back into the lobby.</summary>
    public void WinMatchUnseen()
    {
        Game.Enter();
        var told = UnseenMatch.Win();
        Assert.True(Network.AdvanceUntil(() => told.IsCompleted));
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.KitPanel);
        UIFrame.Instance.ShowPanel(UIController.UIPanelName.KitPanel);
        Network.Advance(4);
    }

    /// <summary>Gives him cards as a developer can, and lets the game hear of it.</summary>
    public void GiveCards(string legend, int cards, int academy = 0)
    {
        var api = NetworkService.ApiService;
        var given = api.UpdateCheatAsync([new InventoryCharacter { Id = legend, Level = 1, Units = cards }], 0, 1000, academy, 0, 0);
        Assert.True(Network.AdvanceUntil(() => given.IsCompleted));
        var profile = api.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { });
        Assert.True(Network.AdvanceUntil(() => profile.IsCompleted));
        UserSession.Instance.UpdateCurrentUser(profile.Result?.User);
        Message.Publish(new CharacterUpgraded(legend));
    }

    /// <summary>With the trophies come badges, and a new tour that shows itself.</summary>
    public void ReadNews()
    {
        while (Array.Find(["new badge", "new tour", "back"], Sees) is { } news)
        {
            Press(news);
            Network.Advance(2);
        }
    }

    /// <summary>From the result of a match, past the table of the league where there is one.</summary>
    public void ReturnToLobby()
    {
        Press("back");
        Assert.True(Network.AdvanceUntil(() => Sees("LEAGUE ENDS IN") || UIFrame.Instance.OrNull()?.GetCurrentWindow() is LobbyWindow, 60),
            "There is no way home.");
        if (Sees("LEAGUE ENDS IN")) Press("CONTINUE");
    }

    /// <summary>Ends the game and starts it again on the same machine.</summary>
    public void Restart()
    {
        var folder = Game.Host.DataFolder;
        Game.Dispose();
        Game = Start(folder);
    }

    /// <summary>Sits a player down at the match that is about to begin.</summary>
    public void PlayMatch(Skill skill)
    {
        if (!Network.AdvanceUntil(() => Match != null, 60)) throw new TimeoutException("No match begins.");
        var match = Match!;
        match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill) = (match, skill));
    }

    private PhysicsSceneManager? Match
    {
        get
        {
            Game.Enter();
            return PhysicsSceneManager.Instance;
        }
    }

    private Game Start(string? folder)
    {
        var game = Network.NewGame(seed, folder);
        game.Enter();
        Log.Listener = (level, text) => { if (level != LogLevel.Info) Complaints.Add(text); };
        MainScene.LoadLoadingScene();
        return game;
    }
}
