using Quorvale.Engine;

namespace Quorvale;

/// <summary>This device has too little memory. There is nothing to do but to leave.</summary>
public sealed class DeviceNotSupport : APanelController
{
    protected override void Build()
    {
        new Room(Root, Role.Slate);
        var popup = new PopupFrame(Root, "SORRY!", 960, 560);
        _ = PopupHead.With(popup, Role.Sun, "warning");
        new Label(popup, "This device has too little memory for Quorvale.", Style.Body) { Place = Place.Top(300, 820), Wrap = true };
        new Button(popup, "OKAY", OnClickOkay, Role.Primary) { Place = Place.Bottom(48) };
    }

    private static void OnClickOkay() => Game.Current.Host.QuitRequested = true;
}
