using System.Numerics;
using System.Text.RegularExpressions;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// A set with its light and its spots: lobby, stadium, arena ... The place that was shown last gives the light.
/// <code>
/// SceneManagement.Instance.LoadScene("LobbyScene");
/// var lobby = EnvironmentManager.Find("LobbyScene")!;
/// figure.Parent = lobby.Spot("eBatting");
/// </code>
/// </summary>
public sealed class EnvironmentManager : Component
{
    private const string Clouds = "Clouds";
    private const float CloudDegreesASecond = 0.25f;

    private readonly Material grass = new("field");

    private string name = "";
    private SceneObject? sky;
    private float drift;
    private Floodlights? lamps;

    /// <summary>That of an event.</summary>
    private Grading? festive;

    private static PlaceTable Table => Tables.Get<PlaceTable>("places");
    private PlaceEntry Entry => Table.Places[name];
    private Vector3 Stretch => new(Entry.Stretch, 1, Entry.Stretch);
    private SKColor ColourOfWalls => SKColor.Parse(Entry.Colours?.GetValueOrDefault("Wall") ?? "1C63D8");

    /// <summary>The big boards on which the game writes, where the place has any.</summary>
    public IReadOnlyList<Board> ScoreBoards { get; private set; } = [];

    /// <summary>Width and height of the big screens, in metres.</summary>
    private static readonly Vector2 ScreenSize = new(15.8f, 8.3f);

    /// <summary>The big screens above the stands, which welcome everybody until somebody writes on them.</summary>
    public IReadOnlyList<Board> Screens { get; private set; } = [];

    /// <summary>The boards round the field, where the place has some.</summary>
    public BoundaryBoardManager? m_BoundaryBoardManager { get; private set; }

    /// <summary>What a ball is worth here is written on the walls.</summary>
    public HallBoards? HallBoards { get; private set; }

    private BoundaryRope? rope;

    public Spectators Spectators { get; } = new();

    /// <summary>Where the match is played that runs now.</summary>
    public static EnvironmentManager? Ground => Game.All<EnvironmentManager>().FirstOrDefault(static place => place.IsGround);

    /// <summary>Whether matches are played here.</summary>
    public bool IsGround => Enum.TryParse<StadiumName>(name, out _);

    public bool IsNight
    {
        get;
        set
        {
            field = value;
            Spectators.IsNight = value;
            ShowFloodlights();
            if (Object.IsActive) Light();
        }
    }

    /// <summary>From 0, the day's own light, to 1, that of the evening.</summary>
    public float Hour
    {
        get;
        set
        {
            field = value;
            if (Object.IsActive) Light();
        }
    }

    /// <summary>Grass is left on a fast pitch; one that turns is dry and cracked.</summary>
    public PitchType Pitch
    {
        set => grass.Set("dryness", value switch { PitchType.Fast => -1, PitchType.Spin => 1, _ => 0 });
    }

    /// <summary>An event is played here: flags, walls and boards wear its colours. A ground for which it has none stays as it is.</summary>
    public void LoadEventStadiumArtData(string eventName)
    {
        if (Table.Events?.GetValueOrDefault(eventName) is not { } art) return;
        foreach (var part in Object.Children)
            if (part.Get<ModelView>() is { } view)
                foreach (var (material, colour) in art.Colours) view.Colour(material, SKColor.Parse(colour));
        m_BoundaryBoardManager?.Dress(art.Words, SKColor.Parse(art.Colours["Wall"]));
        rope?.Dress(art.Words, SKColor.Parse(art.Colours["Wall"]));
        festive = art.Grading;
        Light();
    }

    /// <summary>The numbers on the boards of an arena: they shine until the ball is on its way.</summary>
    public bool NumbersShine
    {
        set
        {
            var set = Object.FindBelow("Set")?.Get<ModelView>();
            set?.Glow("SignWhite", value ? 1.8f : 0, SKColors.White);
            set?.Glow("SignInk", value ? 0.45f : 0, new SKColor(0xFFB3261E));
        }
    }

    /// <summary>
    /// Makes every place of the table known to <see cref="SceneManagement"/>, but for those that somebody builds himself.
    /// </summary>
    public static void AddTemplates()
    {
        foreach (var name in Table.Places.Keys.Where(static name => !Templates.Exists(name)))
            Templates.Add(name, parent =>
            {
                var place = Build(name, parent);
                if (place.Get<EnvironmentManager>() is { IsGround: true, Entry.Night: not null } ground) ground.IsNight = IsNightMatch;
                return place;
            });
    }

    /// <summary>A place that is loaded, shown or hidden.</summary>
    public static EnvironmentManager? Find(string name) => SceneManagement.Instance.Find(name)?.Get<EnvironmentManager>();

    /// <summary>Every third match is played under lights. Both players of one match see the same sky; who practises has chosen his.</summary>
    public static bool IsNightMatch => Game.Current.Find<MatchFlow>() is { Kind: MatchType.ePracticeModeMatch }
        ? PracticePlan.Current.IsNight : UserSession.Instance is var me
        && (me.Seat.CurrentMatchId is { Length: > 0 } match ? match.Sum(static letter => letter) : me.MatchPlayed) % 3 == 2;

    public static SceneObject Build(string name, SceneObject? parent = null)
    {
        var place = new SceneObject(name, parent);
        place.Add<EnvironmentManager>(view => view.name = name);
        return place;
    }

    /// <summary>Where something of this name is meant to stand; the place itself when there is no such spot.</summary>
    public SceneObject Spot(string spot)
    {
        if (Object.FindBelow(spot) is { } found) return found;
        Log.Warn($"{name} has no spot \"{spot}\".");
        return Object;
    }

    /// <summary>Puts a camera where the spot says and gives it the spot's view.</summary>
    public void Aim(Camera camera, string spot)
    {
        var from = Spot(spot);
        (camera.Object.Position, camera.Object.Rotation) = (from.Position, from.Rotation);
        if (Entry.Spots?.GetValueOrDefault(spot) is { View: > 0 } known) camera.FieldOfView = known.View;
    }

    /// <summary>SOUTH AFRICA, for Outdoor_SouthAfrica.</summary>
    private string NameOfGround => Regex.Replace(name[(name.IndexOf('_') + 1)..], "(?<=[a-z])(?=[A-Z])", " ").ToUpperInvariant();

    protected override void OnCreated()
    {
        var entry = Entry;
        grass.Set("mown", entry.Mown);
        if (entry.Shown?.Contains("Rope") == true) (rope = new BoundaryRope()).Dress(NameOfGround, ColourOfWalls);
        var set = Raise("Set", entry.Shown?.Where(static part => part != Clouds));
        if (entry.Shown?.Any(static part => part.StartsWith("Zone", StringComparison.Ordinal)) == true)
            (HallBoards = Object.Add<HallBoards>()).Cover(set.Get<ModelView>()!);
        if (entry.Mirrors > 0)
            Object.Add<CameraMirror>(mirror => mirror.ReflectionStrength = entry.Mirrors).Polish(set.Get<ModelView>()!, "Floor", "FloorLight");
        if (entry.Soft is { } far) Raise("Distance", far).Layer = LobbyDepthManager.Layer;
        if (entry.Shown?.Contains(Clouds) == true) HangClouds();
        PutUpBoards();
        LetPeopleIn();
        HangScreens();
        foreach (var (spot, where) in entry.Spots ?? [])
            new SceneObject(spot, Object) { LocalPosition = where.At, LocalEuler = where.Turn };
    }

    /// <param name="parts">Of the place's model; without them all of it.</param>
    private SceneObject Raise(string what, IEnumerable<string>? parts)
    {
        var part = new SceneObject(what, Object) { LocalScale = Stretch };
        part.Add<ModelView>(view =>
        {
            view.Model = Assets.Get<Model>(Entry.Model);
            view.CastsShadow = false;
            if (parts != null) view.Show([.. parts]);
            foreach (var (material, colour) in Entry.Colours ?? []) view.Colour(material, SKColor.Parse(colour));
            view.Use("Crowd", Spectators.Material);
            foreach (var material in new[] { "Field", "Verge" }) view.Use(material, grass);
            if (rope == null) return;
            view.Use("Rope", rope.Surface);
            view.Use("RopeFoot", rope.Shadow);
        });
        return part;
    }

    private void HangClouds()
    {
        sky = new SceneObject(Clouds, Object) { LocalScale = Stretch };
        sky.Add<ModelView>(view =>
        {
            (view.Model, view.CastsShadow) = (Assets.Get<Model>(Entry.Model), false);
            view.Show(Clouds);
        });
    }

    private void PutUpBoards()
    {
        ScoreBoards = [.. (Table.Boards?.GetValueOrDefault(Entry.Model) ?? []).Select(board =>
            new SceneObject("scoreBoard", Object) { LocalPosition = board.At * Stretch }
                .Add<Board>(made => (made.Size, made.UnitsPerMetre, made.Paint) = (board.Size with { X = board.Size.X * Entry.Stretch }, 40,
                    ScreenCard.Welcome(NameOfGround).Paint)))];
        if (Table.Running?.GetValueOrDefault(Entry.Model) is { } course)
            m_BoundaryBoardManager = new SceneObject("Boards", Object) { LocalScale = Stretch }.Add<BoundaryBoardManager>(boards =>
            {
                (boards.Course, boards.Ground, boards.Colour) = (course, NameOfGround, ColourOfWalls);
            });
    }

    private void LetPeopleIn()
    {
        if (Table.Fans?.GetValueOrDefault(Entry.Model) is { } rows)
        {
            if (!rows.IsGallery) new SceneObject("Flags", Object) { LocalPosition = new Vector3(0, -FanFlags.Behind, 0) }
                .Add<FanFlags>(flags => (flags.Place, flags.Rows, flags.Size) = (this, rows, Stretch));
            new SceneObject("Fans", Object).Add<CloseFans>(fans => (fans.Place, fans.Seats) = (this,
                rows.IsGallery ? new GallerySeats(rows, Tables.Get<ArenaTable>("arena")) : new RingSeats(rows, Entry.Stretch)));
        }
        if (Table.Benches?.GetValueOrDefault(Entry.Model) is { } benches)
            new SceneObject("Substitutes", Object).Add<Substitutes>(team => (team.Place, team.Benches, team.Stretch) = (this, benches, Entry.Stretch));
        if (Table.Bystanders?.GetValueOrDefault(Entry.Model) is { } others)
            new SceneObject("Bystanders", Object).Add<Bystanders>(people => (people.Who, people.Stretch) = (others, Entry.Stretch));
    }

    private void HangScreens() =>
        Screens = [.. (Table.Screens?.GetValueOrDefault(Entry.Model) ?? []).Select(screen =>
            new SceneObject("Screen", Object) { LocalPosition = screen.At * Stretch, LocalEuler = screen.Turn }
                .Add<Board>(board => (board.Size, board.UnitsPerMetre, board.Paint) = (ScreenSize, 28, ScreenCard.Welcome(NameOfGround).Paint)))];

    protected override void OnEnabled()
    {
        Light();
        ShowLowEndObjects();
        DeviceIdentification.Instance.onSettingsChange += ShowLowEndObjects;
        if (IsGround) SoundManager.Instance.EnterGround();
    }

    protected override void OnDisabled()
    {
        DeviceIdentification.Instance.onSettingsChange -= ShowLowEndObjects;
        if (IsGround && SoundManager.HasInstance) SoundManager.Instance.LeaveGround();
    }

    protected override void OnDestroyed()
    {
        rope?.Free();
        Spectators.Free();
    }

    /// <summary>Weak devices go without what is only there to be pretty.</summary>
    private void ShowLowEndObjects() => sky?.SetActive(DeviceIdentification.Instance.currentConfiguration != QualityType.Low);

    /// <summary>The clouds drift.</summary>
    protected override void OnUpdate()
    {
        if (sky is not null) sky.LocalEuler = new Vector3(0, drift = (drift + Time.Delta * CloudDegreesASecond) % 360, 0);
        Spectators.Update(Time.Delta);
    }

    private void ShowFloodlights()
    {
        if (lamps is null && IsNight && Table.Towers?.GetValueOrDefault(Entry.Model) is { } towers)
            lamps = new SceneObject("Floodlights", Object)
                .Add<Floodlights>(lights => lights.Heads = [.. towers.Select(head => head * new Vector3(Entry.Stretch, 1, Entry.Stretch))]);
        lamps?.Object.SetActive(IsNight);
        Object.FindBelow("Set")?.Get<ModelView>()?.Glow("Window", IsNight ? 0.25f : 0, new SKColor(0xFFFFCF87));
    }

    private void Light()
    {
        var table = Tables.Get<PlaceTable>("places");
        var light = table.Lights[IsNight ? Entry.Night ?? Entry.Day : Entry.Day];
        var later = IsNight || Entry.Evening is null ? light : table.Lights[Entry.Evening];
        var ring = table.Rings?.GetValueOrDefault(Entry.Model);
        var now = light.Towards(later, Hour);
        Surroundings.Current = now with
        {
            Grading = now.Grading.Over(Entry.Grading).Over(festive),
            Ring = ring is null ? null : new Ring(ring.Away * Entry.Stretch, ring.Height, ring.High),
        };
    }
}
