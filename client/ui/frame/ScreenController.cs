/*
 * Swaps the interface frame between three contexts, each with its own UISettings, and supplies the
 * current settings through which UIFrame loads screens it does not have yet.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Holds the settings of the three contexts, says which is current, and builds the frame of the start-up.</summary>
public sealed class ScreenController
{
    public static ScreenController Instance => Game.Service<ScreenController>();

    public UISettings mUISettingsOutSideGamePlay { get; } = new();
    public UISettings mUISettingsInSideGamePlay { get; } = new();
    public UISettings mUISettingsLoadingState { get; } = new();
    public UIController.UIFor mCurrentUIFrameFor { get; set; } = UIController.UIFor.eLoadingState;
    public UIFrame? mUIFrame { get; private set; }

    public UISettings CurrentSettings => SettingsFor(mCurrentUIFrameFor);

    public UISettings SettingsFor(UIController.UIFor context) => context switch
    {
        UIController.UIFor.eLoadingState => mUISettingsLoadingState,
        UIController.UIFor.eOutSideGamePlay => mUISettingsOutSideGamePlay,
        _ => mUISettingsInSideGamePlay,
    };

    public void InitUIFrame(UIController.UIFor aUIFor)
    {
        DestroyCurrentUIFrame();
        // Context and frame change together: UIFrame loads missing screens through
        // CurrentSettings, and these must be the settings that hold the new frame.
        mCurrentUIFrameFor = aUIFor;
        mUIFrame = SettingsFor(aUIFor).CreateUIInstance(true);
    }

    public void DestroyCurrentUIFrame()
    {
        // OrNull passes over a frame that is absent or already destroyed, so a repeated call does
        // nothing.
        mUIFrame.OrNull()?.Object.Destroy();
        mUIFrame = null;
    }
}
