using Quorvale.Engine;

namespace Quorvale;

/// <summary>Somebody new waits behind the squad: this key leads to him, and back.</summary>
public sealed class NewcomerKey
{
    private readonly Button key;
    private LobbyCharacterManager? ground;
    private bool isAtHim;

    public NewcomerKey(SceneObject parent)
    {
        key = new Button(parent, "", () => Look(!isAtHim), Role.Plain) { Size = new(310, 78), Style = Style.Tag, Name = "newcomer" };
        key.SetActive(false);
    }

    private CharacterFixedData? Newcomer => ground.OrNull()?.Newcomer;

    /// <summary>The player has come in, and sees his squad first.</summary>
    public void Enter(LobbyCharacterManager here) => (ground, isAtHim) = (here, false);

    public void Look(bool atHim)
    {
        isAtHim = atHim && Newcomer != null;
        ground.OrNull()?.LookAtNewcomer(isAtHim);
        Update();
    }

    public void Update()
    {
        key.SetActive(Newcomer != null);
        key.Text = isAtHim ? "BACK TO THE SQUAD" : $"{{star}} MEET {Newcomer?.mCharacterName.ToUpperInvariant()}";
    }
}
