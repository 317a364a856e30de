using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The background of the first screens: the training ground with the squad that waits for its captain, as soon as it stands. Until then, and for
/// whoever is let in at once, a plain room.
/// </summary>
public sealed class StartRoom : Widget
{
    private const string Ground = Constants.Scenes.LobbyScene;

    public StartRoom(SceneObject? parent) : base(parent, "start room")
    {
        Place = Place.Fill();
        CatchesPointer = true;
        var curtain = new Room(this) { Opacity = Game.Service<State>().Stands ? 0 : 1 };
        if (curtain.Opacity > 0) Add<Watch>(watch => watch.Curtain = curtain);
    }

    /// <summary>Where the game's name stands: above the squad, or alone in the middle.</summary>
    public static Place Title => Place.Centre(0, Game.Service<State>().Stands ? 410 : 130);

    /// <summary>Lets the squad come while somebody still reads.</summary>
    public static void BuildGround()
    {
        if (Game.Service<State>().IsWanted) return;
        Game.Service<State>().IsWanted = true;
        var grounds = SceneManagement.Instance;
        grounds.LoadScene(Ground, () =>
        {
            var squad = LobbyCharacterManager.In(grounds.Find(Ground)!);
            squad.HideLoadingScreen += static () =>
            {
                Game.Service<State>().Stands = true;
                ReadyAhead.OnSquadStands();
            };
            squad.LoadStuffForHomeLobby();
        });
    }

    /// <summary>The game begins; its lobby shows the ground again.</summary>
    public static void Leave()
    {
        if (!Game.Service<State>().IsWanted) return;
        (Game.Service<State>().Stands, Game.Service<State>().IsWanted) = (false, false);
        SceneManagement.Instance.UnloadScene(Ground, shouldPreserve: true);
    }

    private sealed class State
    {
        public bool IsWanted { get; set; }
        public bool Stands { get; set; }
    }

    private sealed class Watch : Component
    {
        public Room Curtain { get; set; } = null!;

        protected override void OnUpdate()
        {
            if (!Game.Service<State>().Stands) return;
            Curtain.FadeTo(0, 0.6f);
            IsEnabled = false;
        }
    }
}
