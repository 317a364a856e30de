using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What a legend does, and so what he wears. In menus he is himself: bareheaded, and a batter has his bat.</summary>
public enum CharacterRole { Batter, Fielder, Keeper, Himself }

/// <summary>How a legend looks: his figure, the clothes for what he does, the colours of his side, and his bat.</summary>
public sealed class CharacterLook : Component
{
    /// <summary>Where a ball lies in a hand.</summary>
    public static readonly Vector3 InPalm = new(-0.035f, 0, 0.026f);

    private static readonly string[] RightFingers = ["Fingers.R", "Fingertips.R", "Thumb.R"], LeftFingers = ["Fingers.L", "Fingertips.L", "Thumb.L"];
    private static readonly string[] Always = ["Body", "Trousers", "Shoes", "Head", "Number", "Arms", "Beard"];

    /// <summary>No part of any figure: a cap takes its place where somebody is himself and wants one.</summary>
    public const string Bareheaded = "Bareheaded";

    // Guests play in red; the figures wear the home side's colours.
    private static readonly (string Material, SKColor Colour)[] Guests =
    [
        ("Shirt", new SKColor(0xFFD82C2C)), ("Trousers", new SKColor(0xFFB81F24)), ("Trim", SKColors.White), ("Helmet", new SKColor(0xFFC8202A)),
        ("PadTrim", new SKColor(0xFFD82C2C)), ("GloveTrim", new SKColor(0xFFD82C2C)), ("MittPalms", new SKColor(0xFFD82C2C)), ("Cap", new SKColor(0xFFC8202A)),
    ];

    private AssetHandle<Model>? near, far;
    private ModelView figure = null!;
    private SceneObject? bat, ball, pen;
    private Animator animator = null!;
    private string seen = "";
    private bool hasNoBat;

    public bool IsShown
    {
        get => figure.IsEnabled;
        set
        {
            figure.IsEnabled = value;
            ShowBat();
            ShowBall();
        }
    }

    /// <summary>Below 1 one sees what is behind him.</summary>
    public float Opacity
    {
        get => figure.Opacity;
        set
        {
            figure.Opacity = value;
            if (bat?.Get<ModelView>() is { } view) view.Opacity = value;
        }
    }

    public Material? Material { set => figure.Material = value; }

    /// <summary>The key of all that must be on the device for him to be seen.</summary>
    public static string ContentOf(CharacterFixedData legend) => $"Legend_{legend.Model}";

    /// <summary>So ends the name of the model with fewer triangles.</summary>
    public const string FromAfar = "_far";

    /// <summary>The parts of a figure that somebody shows who does this.</summary>
    public static string[] PartsOf(CharacterRole role) =>
    [
        .. Always,
        .. role switch
        {
            CharacterRole.Batter => new[] { "Gloves", "Pads", "Helmet" },
            CharacterRole.Keeper => ["Mitts", "Pads", "Cap", "CapHair"],
            CharacterRole.Himself => ["Hands", "Hair", Bareheaded],
            _ => ["Hands", "Cap", "CapHair"],
        },
    ];

    public static void WearRed(ModelView figure)
    {
        foreach (var (material, colour) in Guests) figure.Colour(material, colour);
    }

    /// <param name="clothes">What a guest wears, where he has something of his own.</param>
    public void Dress(CharacterFixedData legend, Animator moves, CharacterRole role, bool isGuest, IEnumerable<CharacterCoustumeIdHolderBasedOnType> clothes)
    {
        animator = moves;
        (near, far) = (Assets.Take<Model>(legend.Model), Assets.Take<Model>(legend.Model + FromAfar));
        moves.Model = near.Result;
        figure = Object.Add<ModelView>(view => (view.Model, view.FarModel, view.Animator) = (near.Result, far.Result, moves));
        figure.Show(PartsOf(role));
        figure.Print(legend);
        if (isGuest)
        {
            WearRed(figure);
            figure.WearAsGuest(clothes);
        }
        else figure.Wear(legend);
        if (role == CharacterRole.Himself && !legend.isbatsman)
        {
            ball = new SceneObject("ball", moves.Bone("Hold.R")) { LocalPosition = InPalm };
            ball.Add<ModelView>(static view => view.Model = Assets.Get<Model>("ball"));
            ball.SetActive(false);
        }
        if (role != CharacterRole.Batter && (role != CharacterRole.Himself || !legend.isbatsman)) return;
        bat = new SceneObject("bat", moves.Bone("Hold.R"));
        bat.Add<ModelView>(static view => view.Model = Assets.Get<Model>("bat"));
        ShowBat();
    }

    /// <summary>The bat is one that his side has chosen.</summary>
    public void TakeBat(string key)
    {
        if (bat?.Get<ModelView>() is { } view) GearLooks.Of(key).Paint(view);
    }

    /// <summary>The ball that he shows, where he is himself and bowls.</summary>
    public void TakeBall(string key)
    {
        if (ball?.Get<ModelView>() is { } view) GearLooks.Of(key).Paint(view);
    }

    /// <summary>He has changed his clothes.</summary>
    public void Wear(CharacterFixedData legend) => figure.Wear(legend);

    /// <summary>From now on he has no bat.</summary>
    public void LayBatAside()
    {
        hasNoBat = true;
        bat?.SetActive(false);
        animator.Hold("", mirrored: false);
    }

    /// <summary>He carries it in his raised left hand, whatever else he does.</summary>
    public void Lift(SceneObject trophy)
    {
        LayBatAside();
        animator.Hold("LiftCup", mirrored: false, "Shoulder.L", "UpperArm.L", "LowerArm.L", "Hand.L", "Fingers.L", "Fingertips.L", "Thumb.L");
        trophy.SetParent(animator.Bone("Hold.L"));
        // By its stem.
        const float size = 0.45f, stem = 0.27f;
        (trophy.LocalEuler, trophy.LocalScale) = (new Vector3(140, 0, -36), new Vector3(size));
        trophy.LocalPosition = new Vector3(0, -0.02f, 0.02f) - Vector3.Transform(Vector3.UnitY * (stem * size), Angles.FromEuler(140, 0, -36));
    }

    public void TryOn(ModelMeshType part, string item) => figure.Wear(part, item);

    /// <summary>Whom nobody sees any more needs no memory.</summary>
    protected override void OnDestroyed()
    {
        near?.Release();
        far?.Release();
    }

    protected override void OnUpdate()
    {
        if (animator.State == seen) return;
        seen = animator.State;
        // One sees until the end of the match who has been in the grass.
        if (seen.Contains("Dive", StringComparison.Ordinal) || seen.Contains("Slide", StringComparison.Ordinal)) figure.Soil = MathF.Min(1, figure.Soil + 0.6f);
        ShowBat();
        ShowBall();
        ShowPen();
    }

    /// <summary>Whoever signs has one; it never lies in the hand of anybody else.</summary>
    private void ShowPen()
    {
        var signs = animator.NoteOf(animator.State, "Pen") > 0;
        if (signs && pen is null)
        {
            pen = new SceneObject("pen", animator.Bone("Hold.R")) { LocalPosition = InPalm };
            pen.Add<ModelView>(static view => view.Model = Assets.Get<Model>("pen"));
        }
        pen?.SetActive(signs && figure.IsEnabled);
    }

    private void ShowBall() => ball?.SetActive(figure.IsEnabled && animator.NoteOf(animator.State, "Ball") > 0);

    /// <summary>Some moves need both hands: then the bat is put away. Otherwise the hand stays closed round it, whatever he does.</summary>
    private void ShowBat()
    {
        if (bat is null || hasNoBat) return;
        bat.SetActive(figure.IsEnabled && (animator.State == "" || animator.NoteOf(animator.State, "Bat") >= 0));
        var isLeft = bat.Parent!.Name == "Hold.L";
        animator.Hold("BatHand", isLeft, !bat.IsActive ? [] : isLeft ? LeftFingers : RightFingers);
    }

    /// <summary>What he has goes into the hand that he uses now.</summary>
    public void HoldIn(bool leftHand)
    {
        if (ball != null)
        {
            ball.SetParent(animator.Bone(leftHand ? "Hold.L" : "Hold.R"));
            ball.LocalPosition = InPalm;
            ShowBall();
        }
        if (bat is null) return;
        var hand = animator.Bone(leftHand ? "Hold.L" : "Hold.R");
        if (!ReferenceEquals(bat.Parent, hand))
        {
            bat.SetParent(hand);
            (bat.LocalPosition, bat.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        }
        ShowBat();
    }
}
