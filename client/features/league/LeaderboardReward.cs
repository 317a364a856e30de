/*
 * Paints the reward for a place as a picture or a pin and explains it when pressed. Init sets both
 * the reward and its look, and hides the widget when there is none.
 */
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What a place in a table brings beside money: a kit, a legend. A press shows what is in it.</summary>
public sealed class LeaderboardReward : PaintedWidget
{
    private GlobalRewardsType? mRankRewards;
    private RewardLook? look;

    public LeaderboardReward(SceneObject parent) : base(parent, "reward of the place")
    {
        OwnSize = new(78, 74);
        // How is read at the press, so it may be set after construction.
        Clicked += () => Showcase.Explain(mRankRewards!.Type, mRankRewards.Id, mRankRewards.Unit, "", How);
    }

    /// <summary>FOR PLACE 3</summary>
    public string How { get; set; } = "";

    public override string Caption => look?.Text ?? "";
    protected override object? Appearance => look;

    public void Init(GlobalRewardsType? reward)
    {
        SetActive(reward != null);
        // Null leaves the old reward remembered, so the same one coming back only has to be made
        // visible again.
        if (reward == null || reward.Equals(mRankRewards)) return;
        mRankRewards = reward;
        Show(ref look, RewardLook.Of(reward.Type, reward.Id, reward.Unit));
    }

    protected override void Paint(Pen pen, SKRect box)
    {
        if (look is not { } reward) return;
        if (reward.Picture.Length > 0) pen.Figure(reward.Picture, box.MidX, box.Bottom - 2, box.Height - 4);
        else pen.RewardPin(reward.Pin, box.MidX, box.MidY, box.Height - 8);
    }
}
