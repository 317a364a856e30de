using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The five legends whom a player shows to everybody, each on a podium of his own.</summary>
public sealed class ProfileCharacterManager : LiveStage
{
    /// <summary>Bats that are thrown up reach behind the tabs, the outer podiums beyond the page, and their lowest steps below the names.</summary>
    private const float Apart = 1.26f, PodiumScale = 0.56f, Away = 7, Unit = 226.5f, Above = 130, Below = 36, Tall = 668 + Above + Below, Metres = Tall / Unit, Wide = 1900;

    // The middle stands highest, as after a cup.
    private static readonly float[] Heights = [0, 0.12f, 0.3f, 0.12f, 0];

    private readonly Character?[] allCharacters = new Character?[Heights.Length];
    private readonly ModelView[] podiums = new ModelView[Heights.Length];
    private readonly Spot[] spots = new Spot[Heights.Length];
    private readonly CharacterFixedData?[] wanted = new CharacterFixedData?[Heights.Length];

    /// <summary>Who stands there or is on his way, and whether with his bat.</summary>
    private readonly (CharacterFixedData? Legend, bool HasBat)[] called = new (CharacterFixedData?, bool)[Heights.Length];

    /// <param name="tapped">The number of the place.</param>
    public ProfileCharacterManager(SceneObject parent, Action<int> tapped) : base(parent, "best five")
    {
        Place = Place.Top(-Above, Wide, Tall);
        Camera.Object.LocalPosition = new Vector3(0, Metres / 2 - 0.1f - Below / Unit, -Away);
        Camera.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(Metres / 2 / Away));
        for (var i = 0; i < Heights.Length; i++)
        {
            var place = i;
            var stand = new SceneObject($"stand {i}", Set) { LocalPosition = new Vector3((i - 2) * Apart, Heights[i], 0) };
            podiums[i] = new SceneObject("podium", stand) { LocalScale = new Vector3(PodiumScale) }.Add<ModelView>(static view =>
            {
                (view.Model, view.CastsShadow) = (Assets.Get<Model>("podium"), false);
                view.Show("Podium");
            });
            spots[i] = new Spot(this, $"best {i + 1}") { Place = Place.Bottom(Below, Apart * Unit, Tall - Above - Below, (i - 2) * Apart * Unit) };
            spots[i].Clicked += () => tapped(place);
        }
    }

    public void Init(IEnumerable<TopCharacter> legends)
    {
        var place = 0;
        foreach (var top in legends.Take(allCharacters.Length))
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(top.Id) is { } legend) Want(place++, legend, top.Level);
        Call();
    }

    public void ResetData()
    {
        for (var i = 0; i < allCharacters.Length; i++)
        {
            allCharacters[i].OrNull()?.Object.Destroy();
            (allCharacters[i], wanted[i], called[i]) = (null, null, default);
        }
        EnableSelection(-1);
    }

    public void EnableSelection(int place)
    {
        for (var i = 0; i < spots.Length; i++) spots[i].IsChosen = i == place;
        if (place >= 0) allCharacters[place].OrNull()?.Object.Get<Habits>()!.DoNext();
    }

    public void SwapCharacter(int place, CharacterFixedData legend, int level)
    {
        Want(place, legend, level);
        Call();
    }

    private void Want(int place, CharacterFixedData legend, int level)
    {
        wanted[place] = legend;
        spots[place].Show(legend, level);
    }

    /// <summary>Two bats in one gap look like a broken one: whoever stands farther out has left his behind.</summary>
    private bool HasBat(int place) => place switch { < 2 => !Cross(place), > 2 => !Cross(place - 1), _ => true };

    /// <summary>Seen from the front a left-hander has his bat on the right.</summary>
    private bool Cross(int left) => wanted[left] is { isbatsman: true, isLefty: true } && wanted[left + 1] is { isbatsman: true, isLefty: false };

    private void Call()
    {
        for (var place = 0; place < wanted.Length; place++)
            if (wanted[place] is { } legend && called[place] != (legend, HasBat(place))) Call(place, legend, HasBat(place));
    }

    private void Call(int place, CharacterFixedData legend, bool hasBat)
    {
        var isSwap = called[place].Legend is { } before && before != legend;
        called[place] = (legend, hasBat);
        podiums[place].Colour("Own", Theme.Current[PlayerCardInfo.RoleOf(legend.characterRarity)].Base);
        _ = Fetch(legend, () =>
        {
            if (called[place] != (legend, hasBat)) return;
            allCharacters[place].OrNull()?.Object.Destroy();
            var spot = new SceneObject("spot", podiums[place].Object.Parent)
            {
                LocalPosition = new Vector3(0, BaseCharacterLoader.PodiumHeight * PodiumScale, 0), LocalEuler = new Vector3(0, 180 + (place - 2) * 5, 0),
            };
            var character = allCharacters[place] = LetIn(legend, spot);
            if (!hasBat) character.Object.Get<Habits>()!.LayBatAside();
            if (!isSwap) return;
            Particles.Burst("Rise", spot.Position);
            character.Object.Get<Habits>()!.Greet();
        });
    }

    /// <summary>Where one of them is touched; his name stands below.</summary>
    private sealed class Spot : Widget
    {
        private readonly MatchIntroHud tag;
        private readonly Icon mark;

        public Spot(SceneObject parent, string name) : base(parent, name)
        {
            tag = new MatchIntroHud(this) { Place = Place.Bottom(-24) };
            tag.SetActive(false);
            // On his podium it is nobody else's.
            mark = new Icon(this, "trade", 84) { Place = Place.Bottom(44) };
            mark.SetActive(false);
        }

        public bool IsChosen
        {
            set
            {
                mark.SetActive(value);
                if (value) mark.Punch(1.4f, 0.35f);
            }
        }

        public override string Caption => tag.Caption;

        public void Show(CharacterFixedData legend, int reached)
        {
            tag.SetActive(true);
            tag.UpdateIntroHud(legend, reached, tellsClass: true);
        }
    }
}
