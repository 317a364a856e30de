using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>The little game of faces for whoever waits for a friend.</summary>
public sealed class Pastime : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var canvas = new Canvas("Pastime");
        _ = new Room(canvas);
        _ = new FaceGame(canvas, static () => Game.Current.Host.QuitRequested = true);
    }
}
