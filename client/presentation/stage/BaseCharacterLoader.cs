using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The living stage of all menus: one legend, bat or ball on a podium, in the colours of its rarity. Legends breathe, do what is theirs, wear
/// what their owner gave them, and turn under the finger.
/// <code>
/// var stage = new BaseCharacterLoader(Root, room) { Place = Place.Left(-60, 1080, 1080) };
/// stage.LoadCharacter(legend);                        // in the squad, on his page, in the wardrobe
/// stage.LoadCharacterForRewards(legend, isNew: true); // somebody has won him
/// stage.LoadCharacterForTauntRewards("TM_Taunt_Disco");
/// stage.LoadGearBat("gear_bat_fire");
/// </code>
/// What was asked for last is shown; what stood there before has gone by then.
/// </summary>
public sealed partial class BaseCharacterLoader : LiveStage
{
    public const float PodiumHeight = 0.48f, TwirlSeconds = 0.6f;

    /// <summary>Whoever comes for the first time is only an outline for so long.</summary>
    public const float RevealSeconds = 1.2f;

    private const float DegreesASecond = 24, ThingHeight = 1.62f;

    private readonly Room? room;
    private readonly ModelView podium;
    private readonly CameraControllerForCustomization view;
    private readonly Surroundings day;
    private SceneObject? spot;
    private Character? m_character;
    private int asked;

    /// <param name="room">What is behind the stage: it takes the colour of whoever stands there.</param>
    public BaseCharacterLoader(SceneObject? parent, Room? room = null) : base(parent, "stage")
    {
        (this.room, CatchesPointer, day) = (room, true, Camera.Light!);
        podium = new SceneObject("podium", Set).Add<ModelView>(static view =>
        {
            (view.Model, view.CastsShadow) = (Assets.Get<Model>("podium"), false);
            view.Show("Podium");
        });
        new SceneObject("character", Set) { LocalPosition = new Vector3(0, PodiumHeight, 0), LocalEuler = new Vector3(0, 180, 0) };
        new SceneObject("thing", Set) { LocalPosition = new Vector3(0, ThingHeight, 0), LocalEuler = new Vector3(0, 180, 0) };
        view = Camera.Object.Add<CameraControllerForCustomization>(each => each.Set = Set);
        view.ActivateCameraBehaviour(CameraFocousType.eFullBody, aInTime: 0);
    }

    /// <summary>Whoever comes next is one of the other side.</summary>
    public bool IsForOpponent
    {
        get;
        set
        {
            if (value != field) UnloadCharacter();
            field = value;
        }
    }

    /// <summary>On a poster there is none: its edge would cut it.</summary>
    public bool HasPodium { set => podium.Object.SetActive(value); }

    private CharacterRotatorScript? m_rotator => spot.OrNull()?.Get<CharacterRotatorScript>();

    /// <summary>Room for what somebody raises above his head, as a share of the usual picture: the widget is so much higher.</summary>
    public float Headroom
    {
        set
        {
            view.Headroom = value;
            view.ActivateCameraBehaviour(CameraFocousType.eFullBody, aInTime: 0);
        }
    }

    /// <summary>Who stands there, if anybody does.</summary>
    public Character? GetCharacter => m_character.OrNull();

    protected override bool WantsDrag => true;
    protected override bool WantsPress => true;

    /// <summary>Whoever has room above his head grows into it.</summary>
    /// <param name="usual">Where he stands in a wide window.</param>
    public void FillHeight(Place usual) => Place = usual with { Size = usual.Size * Math.Clamp((((Widget)Parent!).Height - 80) / usual.Size.Y, 1, 1.25f) };

    /// <summary>The same on a page in the middle of a high screen: he grows down to its lower edge, and no podium ends in the air.</summary>
    public void GrowDown(Place usual)
    {
        var page = (Widget)Parent!;
        var below = MathF.Max(0, page.Middle.Y - page.Height / 2);
        Place = usual with { At = usual.At - new Vector2(0, below), Size = usual.Size * (1 + below / usual.Size.Y) };
    }

    /// <summary>A legend as he is, or in clothes that he may not even own.</summary>
    /// <param name="costumes">Items to try on.</param>
    /// <param name="then">He is there.</param>
    public void LoadCharacter(CharacterFixedData legend, IEnumerable<string>? costumes = null, Action? then = null) =>
        _ = Call(legend, costumes, isNew: false, then);

    /// <summary>A legend, or clothes on somebody whom they fit, that the player has won.</summary>
    /// <param name="isNew">He comes for the first time, and makes something of it.</param>
    public void LoadCharacterForRewards(CharacterFixedData legend, IEnumerable<string>? costumes = null, bool isNew = false, Action? then = null) =>
        _ = Call(legend, costumes, isNew, then);

    /// <summary>Somebody of the player's shows the taunt, by the name of its film, as often as one wants to see it.</summary>
    public void LoadCharacterForTauntRewards(string film) => ShowTaunt(OwnFor(film), film, null);

    /// <summary>The same without a sound: on a shelf it is one of many.</summary>
    public void ShowTauntQuietly(string film) => LoadCharacterForPreview(OwnFor(film), film, isHologram: false);

    private static CharacterFixedData OwnFor(string film) =>
        UserSession.Instance.Squad.Select(DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById).OfType<CharacterFixedData>()
        .FirstOrDefault(each => each.isbatsman == IsForBatter(film)) ?? ModelFor(film);

    /// <summary>Somebody of light shows it: it doesn't matter who.</summary>
    public void LoadCharacterForTaunt(string film) => ShowTaunt(ModelFor(film), film, BrightLight);

    private static bool IsForBatter(string film) => Enum.TryParse<AnimIdForBatsman>(film, out _);
    private static CharacterFixedData ModelFor(string film) => Legends.Get(IsForBatter(film) ? CharacterId.Revav : CharacterId.Mysterio);

    private void ShowTaunt(CharacterFixedData legend, string film, Material? material) => _ = Call(legend, null, isNew: false, () =>
    {
        m_character!.UpdateCharMaterialWithHoloEffect(material);
        // Whoever glides backwards is seen from the side.
        m_rotator!.FaceFront(film == nameof(AnimIdForBowlerAndFielder.TM_Taunt_Moonwalk) ? 65 : 0);
        // Light is seen against the dark.
        if (material != null && room != null) room.Tone = Role.Ink;
        m_character.Object.Get<Habits>()!.Only(film);
        m_character.Object.Get<TauntSound>()?.Destroy();
        m_character.Object.Add<TauntSound>(sound => sound.What = SoundLibary.OfTaunt(film));
    });

    /// <summary>Of light are those who show what nobody can do yet; in their own colours, for one wants to see who it is.</summary>
    public static Material Light => new("hologram", isTransparent: true) { Colour = Theme.Current[Role.Sky].Light.WithAlpha(0) };

    /// <summary>Clearly no person: nobody takes it for a player in the shade.</summary>
    private static Material BrightLight => new("hologram", isTransparent: true) { Colour = Theme.Current[Role.Sky].Light.WithAlpha(130) };

    /// <summary>Somebody of light does a thing again and again, so that one sees how it is done.</summary>
    public void LoadCharacterForPreview(CharacterFixedData legend, string state, bool isHologram) => _ = Call(legend, null, isNew: false, () =>
    {
        m_character!.UpdateCharMaterialWithHoloEffect(isHologram ? Light : null);
        m_character.Object.Get<Habits>()!.Only(state);
    });

    /// <summary>Somebody of light keeps the place until it is known who comes.</summary>
    public void Await(bool isBatter) => LoadCharacterForPreview(Legends.Get(isBatter ? CharacterId.Revav : CharacterId.Mysterio),
        isBatter ? "BatShoulder" : "FoldArms", isHologram: true);

    public void LoadGearBat(string look) => ShowThing(ModelMeshType.eBat, look);

    public void LoadGearBall(string look) => ShowThing(ModelMeshType.eBall, look);

    /// <summary>What one hears of a taunt goes with whoever shows it.</summary>
    private sealed class TauntSound : Component
    {
        public SoundLibary.AbilitySounds What { get; set; }

        protected override void OnEnabled() => SoundManager.Instance.PlaySFXSound(What);

        protected override void OnDisabled()
        {
            if (SoundManager.HasInstance) SoundManager.Instance.StopAbilitySound(What);
        }
    }

    /// <summary>Nobody and nothing stands there.</summary>
    public void UnloadCharacter()
    {
        asked++;
        spot.OrNull()?.Destroy();
        (m_character, spot, Camera.Light) = (null, null, day);
    }

    /// <summary>Something good has come to him: light runs up around him, and he shows how he feels.</summary>
    public void PlayUpgradeVfx()
    {
        Particles.Burst("Power", Heart);
        Particles.Burst("Rise", Set.Position + new Vector3(0, PodiumHeight, 0));
        m_character.OrNull()?.Object.Get<Habits>()!.Do("FistPump");
    }

    private Vector3 Heart => Set.Position + new Vector3(0, PodiumHeight + 1, 0);

    /// <summary>What he has got shines on him, in the colour of its rarity.</summary>
    public void PlayPurchaseVfx(CameraFocousType part, Role rarity)
    {
        var height = part switch { CameraFocousType.eHead => 1.75f, CameraFocousType.eLowerBody => 0.75f, CameraFocousType.eFeet => 0.12f, _ => 1.25f };
        Particles.Burst("Power", Set.Position + new Vector3(0, PodiumHeight + height, -0.3f)).Colours = [Theme.Current[rarity].Light, SkiaSharp.SKColors.White];
        m_character.OrNull()?.Object.Get<Habits>()!.Do("FistPump");
    }

    /// <summary>He whirls round, and has it on when one sees his front again. Then he shows how he likes it.</summary>
    public void Dress(CharacterFixedData legend, IEnumerable<string> costumes, Role rarity, Action? then = null)
    {
        if (m_rotator is not { } table || m_character.OrNull() is not { } who || who.GetCharacterData != legend)
        {
            LoadCharacter(legend, costumes, then);
            return;
        }
        var call = ++asked;
        SoundManager.Instance.PlayBeside(nameof(SoundLibary.UIInteractionSounds.Dressed));
        Particles.Burst("Whirl", Set.Position + new Vector3(0, PodiumHeight + 0.1f, 0)).Colours = [Theme.Current[rarity].Light, SkiaSharp.SKColors.White];
        table.Twirl(TwirlSeconds, () =>
        {
            if (call != asked) return;
            Stand(legend, costumes);
            then?.Invoke();
            who.Object.Get<Habits>()!.Greet();
        });
    }

    /// <summary>The bat or ball on show is the player's from now on: it whirls and shines.</summary>
    public void PraiseThing(Role rarity)
    {
        if (m_rotator is not { } table) return;
        SoundManager.Instance.PlayBeside(nameof(SoundLibary.UIInteractionSounds.Dressed));
        table.Twirl(TwirlSeconds * 1.6f, () => Particles.Burst("Power",
            Set.Position + new Vector3(0, ThingHeight, -0.3f)).Colours = [Theme.Current[rarity].Light, SkiaSharp.SKColors.White]);
    }

    /// <summary>Comes closer to what matters: a head, shoes ...</summary>
    public void Look(CameraFocousType at)
    {
        var legend = m_character.OrNull()?.GetCharacterData;
        var height = legend?.mCharacterHeightType ?? CharacterHeightType.eAvg;
        var lift = at == CameraFocousType.eHead && legend != null ? legend.Height - UsualHeight(height) : 0;
        at = FitFor(at, height);
        if (view.mCurrentCamBehaviour == at && view.Lift == lift) return;
        view.Lift = lift;
        view.ActivateCameraBehaviour(at);
    }

    private static float UsualHeight(CharacterHeightType type) => type switch
    {
        CharacterHeightType.eHigh => 1.96f,
        CharacterHeightType.eLow => 1.67f,
        _ => 1.77f,
    };

    /// <summary>Tall and short legends have views of their own: a head belongs into the middle.</summary>
    private static CameraFocousType FitFor(CameraFocousType at, CharacterHeightType height) => (at, height) switch
    {
        (CameraFocousType.eFullBody, CharacterHeightType.eHigh) => CameraFocousType.eFullBodyHighHeight,
        (CameraFocousType.eFullBody, CharacterHeightType.eLow) => CameraFocousType.eFullBodyLowHeight,
        (CameraFocousType.eUpperBody, CharacterHeightType.eHigh) => CameraFocousType.eUpperBodyHighHeight,
        (CameraFocousType.eHead, CharacterHeightType.eHigh) => CameraFocousType.eHeadHighHeight,
        (CameraFocousType.eHead, CharacterHeightType.eLow) => CameraFocousType.eHeadLowHeight,
        _ => at,
    };

    /// <summary>The floor and the room take the colour of a rarity.</summary>
    public void SetSceneColours(CharacterRarity rarity)
    {
        var role = rarity == CharacterRarity.common ? Role.Own : PlayerCardInfo.RoleOf(rarity);
        if (room != null) room.Tone = role;
        podium.Colour("Own", Theme.Current[role].Base);
    }

    protected override void DragBegan(Pointer pointer) => m_rotator?.InitRotation();
    protected override void DragMoved(Pointer pointer) => m_rotator?.RotateObject(pointer.Delta);
    protected override void DragEnded(Pointer pointer) => m_rotator?.FinaliseRotation();

    /// <summary>Whoever is touched answers.</summary>
    public override void Click()
    {
        base.Click();
        m_character.OrNull()?.Object.Get<Habits>()!.DoNext();
    }

    private Task Call(CharacterFixedData legend, IEnumerable<string>? costumes, bool isNew, Action? then)
    {
        var call = ++asked;
        return Fetch(legend, () =>
        {
            if (call != asked) return;
            Stand(legend, costumes ?? []);
            if (isNew) Reveal();
            then?.Invoke();
        });
    }

    private void Stand(CharacterFixedData legend, IEnumerable<string> costumes)
    {
        var call = asked;
        if (m_character == null || m_character.GetCharacterData != legend)
        {
            UnloadCharacter();
            spot = new SceneObject("turning", Set.FindBelow("character"));
            spot.Add<CharacterRotatorScript>();
            m_character = LetIn(legend, spot, IsForOpponent);
            Look(CameraFocousType.eFullBody);
        }
        else
        {
            m_character.InitCharacterCostume();
            StopShowing();
        }
        asked = call;
        var wardrobe = legend.characterCoustumeIdHolder.totalCostumes;
        foreach (var item in costumes)
            m_character.UpdateMeshForCharacter(wardrobe.Find(slot => slot.CoustumeIdList.Contains(item))?.MeshType ?? ModelMeshType.eUpperbody, item);
        SetSceneColours(legend.characterRarity);
    }

    /// <summary>Whoever has shown a taunt, or stood there of light, is himself again.</summary>
    private void StopShowing()
    {
        if (!m_character!.Object.Get<Habits>()!.DoAsYouLike()) return;
        m_character.UpdateCharMaterialWithHoloEffect(null);
        m_character.Object.Get<TauntSound>()?.Destroy();
        m_rotator!.FaceFront();
    }

    /// <summary>First only his outline stands against the light; then there is a flash, and out of it leaps who it is.</summary>
    private void Reveal()
    {
        var who = m_character!;
        Camera.Light = Lit(0);
        // From afar: nobody loses the top of his head on the way.
        Camera.Object.LocalPosition += new Vector3(0, -0.1f, -0.6f);
        view.ActivateCameraBehaviour(FitFor(CameraFocousType.eFullBody, who.GetCharacterData.mCharacterHeightType), aInTime: RevealSeconds + 0.2f);
        Particles.Burst("Rise", Set.Position + new Vector3(0, PodiumHeight, 0));
        Leap(RevealSeconds + 0.1f);
        who.After(RevealSeconds, () =>
        {
            Honour();
            Brighten(spot!);
        });
    }

    /// <summary>A flash round whoever stands there, in the colour of his rarity.</summary>
    public void Honour()
    {
        Particles.Burst("Flash", Heart + new Vector3(0, 0.1f, -0.6f));
        Particles.Burst("Power", Heart).Colours =
            [Theme.Current[PlayerCardInfo.RoleOf(m_character!.GetCharacterData.characterRarity)].Light, SkiaSharp.SKColors.White];
    }

    private void ShowThing(ModelMeshType part, string look)
    {
        UnloadCharacter();
        var isBat = part == ModelMeshType.eBat;
        spot = new SceneObject("turning", Set.FindBelow("thing"));
        spot.Add<CharacterRotatorScript>(static table => table.Drift = DegreesASecond);
        spot.LocalScale = new Vector3(0.3f);
        spot.ScaleTo(1, 0.3f).With(Eases.BackOut);
        var leaning = new SceneObject("leaning", spot) { LocalEuler = new Vector3(0, 0, isBat ? 24 : 0) };
        var view = new SceneObject("gear", leaning)
        {
            LocalPosition = isBat ? new Vector3(0, 0.56f, 0) : Vector3.Zero, LocalScale = new Vector3(isBat ? 2.4f : 13),
        }
            .Add<ModelView>(view => view.Model = Assets.Get<Model>(isBat ? "bat" : "ball_near"));
        var gear = GearLooks.Of(look);
        gear.Paint(view);
        var rarity = (CharacterRarity)RarityHolder.GetRarityIndex(gear.Rarity);
        // What is rare glows in its own colours.
        if (rarity > CharacterRarity.common)
            spot.Add<Particles>(glow => (glow.Style, glow.Colours, glow.Amount) = ("Aura", [gear.Flames.Inner, gear.Flames.Outer], (int)rarity));
        SetSceneColours(rarity);
        Look(CameraFocousType.eFullBody);
    }
}
