using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Where a card lies.</summary>
public enum ePlacement { None, Squad, Pavillion, Compare }

/// <summary>A legend's card on the <see cref="SquadManager"/>: it can be touched for what there is to do, and taken in the hand.</summary>
public sealed class PlayerCard : Widget
{
    private const float Grown = 1.17f, GrowTime = 0.25f, Steep = 2;

    /// <summary>Lies over whoever can't help now.</summary>
    private static readonly SKColor Shade = new(104, 116, 160);

    private readonly SquadManager board;
    private readonly LegendCard card;
    private readonly Shake shake;
    private Column? options;
    private KeyButton? leave;
    private bool isOver;
    private double comesAt;

    public PlayerCard(SceneObject parent, SquadManager board, ePlacement placement) : base(parent, "legend")
    {
        (this.board, m_placement) = (board, placement);
        card = new LegendCard(this, "", () => board.CardClicked(this)) { Place = Place.Fill() };
        shake = Add<Shake>(static each => each.IsEnabled = false);
        (OwnSize, Pivot) = (new Vector2(SquadManager.CardWidth, SquadManager.CardHeight), new Vector2(0.5f));
    }

    public enum Look
    {
        Idle,

        /// <summary>He has been touched: his buttons are out.</summary>
        Chosen,

        /// <summary>He looks for somebody to change places with.</summary>
        Leaving,

        /// <summary>He could be the one.</summary>
        Partner,

        Away,
    }

    public ePlacement m_placement { get; }
    public CharacterFixedData Legend { get; private set; } = null!;

    /// <summary>The player doesn't have him. In an event nobody is locked.</summary>
    public bool m_locked { get; private set; }

    protected override bool WantsDrag => board.MayDrag(this);

    /// <summary>A list goes up and down under the finger; sideways its cards come out, and aslant as well: a hand seldom starts straight.</summary>
    protected override bool RefusesDrag(Vector2 way) => m_placement == ePlacement.Pavillion && MathF.Abs(way.Y) > Steep * MathF.Abs(way.X);

    protected override void DragBegan(Pointer pointer) => board.DragActivateForSwap(this, pointer.Position);
    protected override void DragMoved(Pointer pointer) => board.DragTo(pointer.Position);
    protected override void DragEnded(Pointer pointer) => board.Drop(pointer.Position);

    public void SetData(CharacterFixedData legend, int eventLevel = 0)
    {
        (Legend, m_locked) = (legend, legend.locked && eventLevel == 0);
        if (eventLevel > 0) card.SetEventData(legend, eventLevel);
        else card.SetData(legend);
    }

    /// <summary>He is still on his way: until then his place is empty.</summary>
    public void Await(float seconds)
    {
        (comesAt, Opacity) = (Time.RealNow + seconds, 0);
        this.After(seconds, () =>
        {
            if (Opacity == 0) Opacity = 1;
        }).InRealTime();
    }

    /// <summary>Somebody is held over him: he makes himself big.</summary>
    public void OnTriggerFeedBack(bool over)
    {
        if (over == isOver) return;
        isOver = over;
        this.ScaleTo(over ? Grown : 1, GrowTime).With(Eases.BackOut);
    }

    public void SetState(Look look)
    {
        // Whoever looks for somebody stands out among those who could be the one.
        OnTriggerFeedBack(look == Look.Leaving);
        if (look == Look.Leaving && m_placement == ePlacement.Squad) this.MoveToFront();
        card.IsChosen = look is Look.Chosen or Look.Leaving or Look.Partner;
        card.IsCovered = look == Look.Chosen;
        Opacity = Time.RealNow < comesAt ? 0 : 1;
        card.Tint = look == Look.Away ? Shade : SKColors.White;
        shake.IsEnabled = look == Look.Partner;
        if (look == Look.Chosen) ConfigureCardOptions();
        else
        {
            options?.SetActive(false);
            leave.OrNull()?.Destroy();
        }
    }

    private void ConfigureCardOptions()
    {
        options?.Destroy();
        leave.OrNull()?.Destroy();
        options = new Column(this, "options") { Place = Place.AlongBottom(190, 6, 12, 12), Across = Lean.Stretch, Gap = 4, Along = Lean.End };
        var isReady = Legend.IsUpgradable && board.LevelOf == null;
        Option(isReady ? "UPGRADE" : "INFO", isReady ? Role.Gain : Role.Secondary, () => board.PlayerInfoButtonClicked(Legend));
        if (board.CanCompare) Option("COMPARE", Role.Plain, () => board.AskCompare(this));
        Option("SWAP", Role.Primary, () => board.SwapPlayersInitiate(this));
        if (board.MayLeave(this))
            leave = new KeyButton(this, "x", () => board.RemovePlayerCard(this), Role.Danger) { Name = "take out", Place = Place.TopRight(-14, -14, 66, 66) };
        for (var i = 0; i < options.Children.Count; i++)
        {
            var option = (Widget)options.Children[i];
            option.Scale = 0.4f;
            option.ScaleTo(1, 0.16f).With(Eases.BackOut).After(i * 0.03f);
        }
    }

    private void Option(string words, Role role, Action clicked) => new Button(options!, words, clicked, role)
    {
        Size = new Vector2(0, 60), Style = Style.Label, Seam = false,
    };

    /// <summary>Trembles until somebody has been chosen.</summary>
    private sealed class Shake : Component
    {
        private readonly float phase = Game.Current.LookChance.Float(0, MathF.Tau);

        protected override void OnUpdate() => ((Widget)Object).Turn = 1.1f * MathF.Sin((float)Time.RealNow * 16 + phase + Object.Position.X);
        protected override void OnDisabled() => ((Widget)Object).Turn = 0;
    }
}
