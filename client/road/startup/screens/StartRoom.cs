using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The background of the first screens: the training ground with the squad that waits for its captain, as soon as it stands. Until then, and for
/// whoever is let in at once, a plain room.
/// </summary>
public sealed class StartRoom : Widget
{
    private const string Ground = Constants.Scenes.LobbyScene;
    private const float Alone = 130, AboveSquad = 410;

    /// <param name="isNamed">The game's name stands there: above the squad, and alone in the middle until that has come.</param>
    public StartRoom(SceneObject? parent, bool isNamed = false) : base(parent, "start room")
    {
        Place = Place.Fill();
        CatchesPointer = true;
        var curtain = new Room(this) { Opacity = Game.Service<State>().Stands ? 0 : 1 };
        var name = isNamed ? new Cheer(this, "QUORVALE") { Place = Place.Centre(0, curtain.Opacity > 0 ? Alone : AboveSquad) } : null;
        if (curtain.Opacity > 0) Add<Watch>(watch => (watch.Curtain, watch.Title) = (curtain, name));
    }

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

    /// <summary>The game begins. Where the squad stands already, it goes on standing there, and its lobby comes to it.</summary>
    public static void Leave()
    {
        if (Game.Service<State>() is not { IsWanted: true } now) return;
        if (!now.Stands) SceneManagement.Instance.UnloadScene(Ground, shouldPreserve: true);
        (now.Stands, now.IsWanted) = (false, false);
    }

    private sealed class State
    {
        public bool IsWanted { get; set; }
        public bool Stands { get; set; }
    }

    private sealed class Watch : Component
    {
        public Room Curtain { get; set; } = null!;
        public Widget? Title { get; set; }

        protected override void OnUpdate()
        {
            if (!Game.Service<State>().Stands) return;
            Curtain.FadeTo(0, 0.6f);
            if (Title is { } name) name.Tween(0.4f, share => name.Place = Place.Centre(0, Alone + (AboveSquad - Alone) * share)).With(Eases.CubicOut);
            IsEnabled = false;
        }
    }
}
