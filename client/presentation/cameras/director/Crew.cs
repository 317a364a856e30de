using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Somebody who helps to film a ball. Each has a task of his own, and knows the others by name.</summary>
internal abstract class Crew(UniCamController director)
{
    protected UniCamController Director { get; } = director;
    protected PhysicsSceneManager Match => Director.sceneManager;
    protected Outlook Outlook => Director.Outlook;
    protected Onlooker Onlooker => Director.Onlooker;
    protected Standpoints Standpoints => Director.Standpoints;
    protected Portraits Portraits => Director.Portraits;

    protected Film Film => Director.Film;
    protected StrokeScene Stroke => Film.Stroke;
    protected CatchScene Catch => Film.Catch;
    protected RopeScene Rope => Film.Rope;
    protected BoardScene Board => Film.Board;

    protected View View => Director.View;
    protected UniCam UniCam => Director.UniCam;

    /// <summary>What the moving camera looks at, or goes round.</summary>
    protected SceneObject Pivot => Director.Pivot;

    protected static DirectorTable Table => Tables.Get<DirectorTable>("director");

    protected Vector3 BallAt => Match.BallSeenAt;
    protected Character Striker => Match.Striker;
    protected Character? Partner => Match.mBatsmanManager.mNonStrikerBatsman?.myCharacter;

    /// <summary>Whoever goes for the ball, or has it.</summary>
    protected Fielder? Chaser => Match.mFielderManager.GetActiveFielder;

    protected bool AreRunning => Match.mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease();
}
