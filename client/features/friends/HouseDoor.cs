using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The way into the game of somebody else in this house. The first time one types the code that stands on his screen; from then on the door is
/// known. It hangs in the screen that asks.
/// </summary>
public sealed class HouseDoor : Widget
{
    private readonly PopupFrame frame;
    private readonly Label text;
    private readonly TextInput code;
    private readonly Button go;
    private Neighbour? host;
    private Action<Neighbour>? then;

    public HouseDoor(SceneObject? parent) : base(parent, "house door")
    {
        Place = Place.Fill();
        new Veil(this);
        frame = new PopupFrame(this, "", 900, 520, () => SetActive(false));
        text = new Label(frame, "", Style.Body, Colour.Quiet) { Place = Place.Top(90, 760, 110), Wrap = true };
        code = new TextInput(frame, "Code", mostLetters: 12) { Place = Place.Top(220, 460, 84), Name = "house code" };
        go = new Button(frame, "JOIN", Try, Role.Gain) { Place = Place.Bottom(48, 340), Name = "open house" };
        code.Changed += _ => go.IsEnabled = HouseLock.Read(code.Text) != null;
        code.Submitted += _ => Try();
        SetActive(false);
    }

    /// <param name="whenOpen">Hears of it as soon as the player may come in, at once where he has been before.</param>
    public void Knock(Neighbour neighbour, Action<Neighbour> whenOpen)
    {
        (host, then) = (neighbour, whenOpen);
        if (ServerAddresses.WordFor(neighbour.House) != null)
        {
            whenOpen(neighbour);
            return;
        }
        frame.Title = $"JOIN {TextBlock.Escape(neighbour.House.Name)}'S GAME";
        text.Text = "Type the code that stands under FRIENDS on the other screen. You need it only this once.";
        code.Text = "";
        go.IsEnabled = false;
        SetActive(true);
        code.Focus();
    }

    private async void Try()
    {
        if (!go.IsEnabled || HouseLock.Read(code.Text) is not { } typed || host is not { } neighbour) return;
        go.IsEnabled = false;
        var word = await Task.Run(() => HouseLock.Open(typed, neighbour.House.Lock));
        if (IsDestroyed || !ActiveSelf) return;
        if (word == null)
        {
            code.Text = "";
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "THAT IS NOT THE CODE");
            return;
        }
        ServerAddresses.Remember(neighbour.House, word);
        SetActive(false);
        then?.Invoke(neighbour);
    }
}
