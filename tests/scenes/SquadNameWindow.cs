namespace Quorvale.Scenes;

/// <summary>What the window is told when it opens.</summary>
public sealed class SquadNameProperties(string name, Action<string> named) : WindowProperties
{
    public string Name { get; } = name;
    public Action<string> Named { get; } = named;
}

/// <summary>The example of client/ui/README.md: a popup that asks for a name.</summary>
public sealed partial class SquadNameWindow : AWindowController<SquadNameProperties>
{
    protected override void AddListeners()
    {
        input.Changed += text => save.IsEnabled = text.Length >= 3;
        save.Clicked += OnSave;
    }

    protected override void OnPropertiesSet()
    {
        input.Text = Properties!.Name;
        save.IsEnabled = input.Text.Length >= 3;
    }

    private void OnSave()
    {
        Properties!.Named(input.Text);
        UI_Close();
    }
}
