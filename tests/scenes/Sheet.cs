/*
 * Lays out figures in a grid of columns and rows, each with its own camera and its own piece of
 * the screen, to compare looks, clothes or moves at a glance. Build sets quality, light and lawn,
 * then lets the first setting that names something choose one Show method. Each of these sets
 * columns and rows first, because Look divides the screen by them, then makes a Figure, freezes it
 * in a pose and calls Look. When the sheet is to be saved, Keeper writes the screen to a file
 * after a few frames and ends the run.
 */
using System.Globalization;
using System.Numerics;
using Quorvale.Engine;
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Scenes;

/// <summary>
/// A contact sheet, drawn as the game draws. LEGENDS=arjun,maya shows figures from four sides; FACES=arjun,maya shows them close up: as
/// they are, laughing, grieving, in what they wear to bat, and in an OUTFIT=sunrise; BODIES=arjun,maya shows what they do and wear, from
/// near, LOOKS=0,5 only some of it; WARDROBE=arjun,maya shows them in every outfit, doing CLIP=Run, seen from YAW=150, or as a ROLE=Batter;
/// CLIPS=BatCut,BowlDeliver shows moves in eight moments, with red words at the one that counts; WHO=bram does them, NEAR=Hold.R looks at one of
/// his bones from near, from YAW=20. LIGHT=floodlit takes the light of a place. With SAVE=FILE.png it is kept, and the window closes.
/// </summary>
public sealed class Sheet : TestScene
{
    /// <summary>
    /// The columns of a clip sheet. The first shows the start of the clip and the last its end, so
    /// there are seven steps between them.
    /// </summary>
    private const int Moments = 8;
    private Canvas words = null!;
    /// <summary>
    /// Look reads these for the viewport and the label, so they must be set before the first call
    /// to it.
    /// </summary>
    private int columns, rows;

    public override void Build()
    {
        // A missing or unknown QUALITY gives High.
        Renderer.Instance.Quality = Enum.TryParse<Quality>(Environment.GetEnvironmentVariable("QUALITY"), out var quality) ? quality : Quality.High;
        // Both cases set the same SunFrom, so sheets in different lights can be compared side by
        // side.
        Surroundings.Current = Environment.GetEnvironmentVariable("LIGHT") is { Length: > 0 } light
            ? Tables.Get<PlaceTable>("places").Lights[light].ToSurroundings() with { SunFrom = new Vector3(0.6f, 1.15f, 0.8f), DimEdge = 0 }
            : new Surroundings { SunFrom = new Vector3(0.6f, 1.15f, 0.8f) };
        words = new Canvas("words");
        var lawn = new SceneObject("lawn").Add<ModelView>(view => (view.Model, view.CastsShadow) = (Shapes.Ground("Lawn", 400, 400, 40), false));
        lawn.Colour("Lawn", new SKColor(92, 170, 62));
        // Only one kind of sheet is drawn. If several settings are given, CLIPS goes before
        // BODIES, then WARDROBE, then FACES; LEGENDS comes last and has three names to fall back
        // on.
        if (Names("CLIPS") is { Length: > 0 } clips) ShowClips(clips);
        else if (Names("BODIES") is { Length: > 0 } bodies) ShowBodies(bodies);
        else if (Names("WARDROBE") is { Length: > 0 } models) ShowWardrobe(models);
        else if (Names("FACES") is { Length: > 0 } faces) ShowFaces(faces);
        else ShowLegends(Names("LEGENDS") is { Length: > 0 } legends ? legends : ["arjun", "maya", "marcus"]);
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Keeper>().File = file;
    }

    /// <summary>
    /// Gives an empty array for a setting that is missing or empty, which the callers take as not
    /// asked for. Empty parts are dropped: "arjun,,maya" gives two names.
    /// </summary>
    private static string[] Names(string setting) => Environment.GetEnvironmentVariable(setting)?.Split(',', StringSplitOptions.RemoveEmptyEntries) ?? [];

    private void ShowLegends(string[] legends)
    {
        (columns, rows) = (legends.Length, 4);
        for (var row = 0; row < rows; row++)
            for (var column = 0; column < columns; column++)
            {
                // Speed 0 holds the pose, so all four views show the same moment.
                Figure(legends[column], Cricketers.Fielder, column, row).Play("Idle").Speed = 0;
                // The rows turn the camera by 0, 90, 180 and 270 degrees. Only the top row carries
                // the name.
                Look(column, row, Vector3.UnitY, row * 90, row == 0 ? legends[column] : "", isMoment: false);
            }
    }

    private void ShowFaces(string[] legends)
    {
        (columns, rows) = (legends.Length, 5);
        for (var column = 0; column < columns; column++)
            for (var row = 0; row < rows; row++)
            {
                // Row 3 wears the batting kit; row 4 starts from the plain figure, and may get the
                // outfit on top.
                var figure = Figure(legends[column], row == 3 ? Cricketers.Batter : Cricketers.Himself, column, row);
                figure.Play(row == 4 ? "HomeLobby_HandsOnHip" : "Idle").Speed = 0;
                if (row == 4 && Array.Find(Tables.Get<OutfitEntry[]>("outfits"),
                    static outfit => outfit.Key == Environment.GetEnvironmentVariable("OUTFIT")) is { } outfit)
                    Dress(figure, outfit);
                if (row == 1) figure.Shift("Joy", new Vector3(0, 0, 0.03f));
                if (row == 2) figure.Shift("Gloom", new Vector3(0, 0, 0.03f));
                if (row == 2) figure.Shift("Brows", new Vector3(0, -0.012f, 0));
                // Read after Play, since the pose decides where the head is. Spot has a height of
                // 0, so the height needs no correction here.
                var head = figure.Bone("Head").Position.Y + 0.17f;
                // The first three rows look at the head through a narrow view of 6.2. The last two
                // look at 0.54 of its height, which is 0.92 for a head at 1.7, and through 18.5,
                // to take in the clothes as well.
                Look(column, row, row > 2 ? new Vector3(0, head * 0.54f, 0) : new Vector3(0, head, 0), row switch { 0 => 0,
                    1 => -30, 2 => 42, 3 => 22, _ => -12 },
                    row == 0 ? legends[column] : "", isMoment: false, row > 2 ? 18.5f : 6.2f);
            }
    }

    private void ShowBodies(string[] legends)
    {
        // Each entry of the table below is one row: the clip, the parts worn, the bone to look at,
        // the side to see it from, and how wide the view is.
        var (himself, fielder, batter, keeper) = (Cricketers.Himself, Cricketers.Fielder, Cricketers.Batter, CharacterLook.PartsOf(CharacterRole.Keeper));
        (string Clip, string[] Parts, string Bone, float Yaw, float View)[] looks =
        [
            ("HomeLobby_HandsOnHip", himself, "Chest", 20, 11), ("Idle", fielder, "Hips", 150, 18), ("ReadyForShot", batter, "Hips", 60, 17),
            ("BowlDeliver", himself, "Hips", 25, 21), ("FielderReadyToField", fielder, "Hips", -30, 17), ("Idle", himself, "Hand.L", 110, 4.5f),
            ("ReadyForShot", batter, "Hand.R", 75, 5), ("Idle", batter, "LowerLeg.L", 25, 10), ("IdleFielderStand", fielder, "Hand.R", -40, 5),
            ("ReadyForShot", batter, "Hand.R", 130, 5), ("Idle", fielder, "Foot.L", 50, 5), ("Idle", fielder, "Head", 15, 7),
            ("ReadyForShot", batter, "Head", 60, 7), ("Clap", keeper, "Hips", 20, 17), ("KeeperReady", keeper, "Hand.R", 10, 7),
        ];
        // The numbers are places in the table, from 0 to 14, and become rows in the order given:
        // LOOKS=5,0 shows the hand above the whole figure.
        var shown = Names("LOOKS") is { Length: > 0 } chosen ? Array.ConvertAll(chosen, int.Parse) : [.. Enumerable.Range(0, looks.Length)];
        (columns, rows) = (legends.Length, shown.Length);
        for (var column = 0; column < columns; column++)
            for (var row = 0; row < rows; row++)
            {
                var (clip, parts, bone, yaw, view) = looks[shown[row]];
                var figure = Figure(legends[column], parts, column, row);
                // The delivery is held at its contact, the other clips at their start.
                figure.Play(clip, clip == "BowlDeliver" ? figure.ContactOf(clip) : 0).Speed = 0;
                if (clip == "ReadyForShot") Cricketers.Give(figure, "bat", Vector3.Zero);
                if (clip == "BowlDeliver") Cricketers.Give(figure, "ball", new Vector3(-0.035f, 0, 0.026f));
                // The bone's place is in the world, while Look wants an offset from the figure's
                // spot and adds the spot again itself.
                Look(column, row, figure.Bone(bone).Position - Spot(column, row), yaw, row == 0 ? legends[column] : "", isMoment: false, view);
            }
    }

    private void ShowWardrobe(string[] legends)
    {
        var outfits = Tables.Get<OutfitEntry[]>("outfits");
        var clip = Environment.GetEnvironmentVariable("CLIP") ?? "Idle";
        var yaw = float.Parse(Environment.GetEnvironmentVariable("YAW") ?? "20", CultureInfo.InvariantCulture);
        // The result is not looked at: a word that is no role leaves the enum's default value in
        // role.
        Enum.TryParse<CharacterRole>(Environment.GetEnvironmentVariable("ROLE") ?? nameof(CharacterRole.Himself), out var role);
        (columns, rows) = (outfits.Length, legends.Length);
        for (var column = 0; column < columns; column++)
            for (var row = 0; row < rows; row++)
            {
                var figure = Figure(legends[row], CharacterLook.PartsOf(role), column, row);
                Dress(figure, outfits[column]);
                figure.Play(clip, 0.3f).Speed = 0;
                Look(column, row, new Vector3(0, 0.85f, 0), yaw, row == 0 ? outfits[column].Key : "", isMoment: false, 20);
            }
    }

    private static void Dress(Animator figure, OutfitEntry outfit) => figure.Object.Get<ModelView>()!.Wear(outfit);

    private void ShowClips(string[] clips)
    {
        (columns, rows) = (Moments, clips.Length);
        var (who, near) = (Environment.GetEnvironmentVariable("WHO"), Environment.GetEnvironmentVariable("NEAR"));
        var yaw = float.Parse(Environment.GetEnvironmentVariable("YAW") ?? "20", CultureInfo.InvariantCulture);
        for (var row = 0; row < rows; row++)
        {
            var clip = clips[row];
            for (var column = 0; column < columns; column++)
            {
                // With WHO the figure keeps his own clothes; without it he is dressed for the
                // field, or for batting if the clip has a bat.
                var figure = Figure(who ?? "arjun", who == null ? Cricketers.Fielder : Cricketers.Himself, column, row);
                var bats = figure.NoteOf(clip, "Bat") > 0;
                if (bats && who == null) figure.Object.Get<ModelView>()!.Show(Cricketers.Batter);
                // The time is a share of the clip from 0 to 1. The same value decides the pose,
                // the ball and the label.
                var (time, isMoment) = MomentOf(figure, clip, column);
                figure.Play(clip, time).Speed = 0;
                if (bats) Cricketers.Give(figure, "bat", Vector3.Zero);
                else if (HasBall(figure, clip, time)) Cricketers.Give(figure, "ball", new Vector3(-0.035f, 0, 0.026f));
                var hips = figure.Bone("Hips").Position - Spot(column, row);
                // The first column names the clip, the others give the time: 0.5 of a clip with a
                // length of 1.2 reads 0.60.
                var told = column == 0 ? clip : $"{time * figure.Length:0.00}";
                // A bone named by NEAR fills the picture. Otherwise the camera follows the hips,
                // but looks no lower than 0.95, so a dive is seen going down instead of staying in
                // the middle. YAW counts only with NEAR or WHO.
                if (near != null) Look(column, row, figure.Bone(near).Position - Spot(column, row), yaw, told, isMoment, 5);
                else Look(column, row, hips with { Y = MathF.Max(0.95f, hips.Y) }, who != null ? yaw : bats ? -45 : 35, told, isMoment);
            }
        }
    }

    /// <summary>Evenly spread; the nearest of them moves onto the moment at which something is hit, caught or let go.</summary>
    private static (float Time, bool IsMoment) MomentOf(Animator figure, string clip, int column)
    {
        var time = column / (Moments - 1f);
        if (!Counts(figure, clip)) return (time, false);
        var contact = figure.ContactOf(clip);
        // A contact at 0.4 gives 2.8, which rounds to 3, so column 3 shows 0.4 instead of 3/7,
        // about 0.43. The other columns keep their even times.
        return MathF.Round(contact * (Moments - 1)) == column ? (contact, true) : (time, false);
    }

    private static bool Counts(Animator figure, string clip) =>
        figure.NoteOf(clip, "BatHit") > 0 || figure.NoteOf(clip, "BallCatch") > 0 || figure.NoteOf(clip, "BallRelease") > 0;

    /// <summary>
    /// A ball that is let go is in the hand up to the contact, one that is caught from the contact
    /// on. In a clip with both notes the release decides. Without either, a "Ball" note means it is
    /// held throughout.
    /// </summary>
    private static bool HasBall(Animator figure, string clip, float time)
    {
        if (figure.NoteOf(clip, "BallRelease") > 0) return time <= figure.ContactOf(clip);
        return figure.NoteOf(clip, "BallCatch") > 0 ? time >= figure.ContactOf(clip) : figure.NoteOf(clip, "Ball") > 0;
    }

    /// <summary>So far apart that no camera sees two of them.</summary>
    private static Vector3 Spot(int column, int row) => new((column - 4) * 14, 0, (row - 5) * 14);

    /// <summary>
    /// The figure hangs under a parent that carries the place in the grid, so its own position
    /// stays free.
    /// </summary>
    private static Animator Figure(string name, string[] parts, int column, int row)
    {
        var figure = new SceneObject(name, new SceneObject("spot") { Position = Spot(column, row) });
        var animator = figure.Add<Animator>(each => each.Model = Assets.Get<Engine.Model>(name));
        figure.Add<ModelView>(view => view.Model = Assets.Get<Engine.Model>(name)).Show(parts);
        return animator;
    }

    /// <summary>
    /// Sets up one cell: a camera 5.9 away on the ground plane and 0.95 above the point it looks
    /// at, and the label over it. At yaw 0 it stands on the positive Z side, at 90 on the positive
    /// X side.
    /// </summary>
    private void Look(int column, int row, Vector3 at, float yaw, string text, bool isMoment, float view = 24)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(yaw));
        var eye = new SceneObject("eye") { Position = Spot(column, row) + at + new Vector3(sin * 5.9f, 0.95f, cos * 5.9f) };
        eye.LookAt(Spot(column, row) + at);
        // Far 11 ends the view some 5 behind the figure, well before the neighbour 14 away.
        eye.Add<Camera>(camera =>
        {
            (camera.FieldOfView, camera.Far) = (view, 11);
            // The viewport counts from the bottom and the rows from the top. With four rows, row 0
            // starts at 0.75 and row 3 at 0.
            camera.Viewport = new View((float)column / columns, 1 - (row + 1f) / rows, 1f / columns, 1f / rows);
        });
        var units = Game.Service<Canvases>().Units;
        new Label(words, text, Style.Strong, Colour.White)
        {
            Place = Place.TopLeft(column * units.X / columns + 10, row * units.Y / rows + 8), Outline = 5,
            OwnColour = isMoment ? new SKColor(255, 90, 70) : null,
        };
    }

    /// <summary>Saves the picture as soon as it is whole.</summary>
    private sealed class Keeper : GameSystem
    {
        private int pictures;

        public string File { get; set; } = "";
        public override int Order => 1000;

        public override void Draw()
        {
            // The first three frames are let pass. The count goes on rising, so the picture is
            // taken once, even if more frames are drawn before the host quits.
            if (++pictures != 4) return;
            // Raylib gathers its drawing in a batch; what is still waiting there would be missing
            // from the picture.
            Rlgl.DrawRenderBatchActive();
            var picture = Raylib.LoadImageFromScreen();
            // Drops the alpha channel, so that no part of the saved picture is see-through.
            Raylib.ImageFormat(ref picture, PixelFormat.UncompressedR8G8B8);
            Raylib.ExportImage(picture, File);
            // The pixels lie in native memory, which the garbage collector does not free.
            Raylib.UnloadImage(picture);
            Game.Current.Host.QuitRequested = true;
        }
    }
}
