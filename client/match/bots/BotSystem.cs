using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Bowls to newcomers and in practice: each ball is chosen beforehand, so that it teaches something.</summary>
public sealed class BotSystem(PhysicsSceneManager match)
{
    // Depth of each length, and place across the pitch of each line to a right-hander.
    private static readonly Vector2[] Lengths = [new(-12.16f, -11.16f), new(-11.16f, -7.65f), new(-7.65f, -5.63f), new(-5.63f, -2.4f)];

    private static readonly Vector2[] Lines =
        [new(1.2f, 1.5f), new(0.65f, 0.68f), new(0.06f, 0.15f), new(-0.06f, 0.06f), new(-0.15f, -0.06f), new(-1.2f, -0.15f), new(-1.54f, -1.2f)];

    /// <summary>So much of its way aside a ball has gone when it pitches.</summary>
    private const float FromPitch = 0.75f;

    private int ball;
    private (Ball? For, AutomatedBowlingData Ball) planned;

    /// <summary>What he bowls now. An ability may come between his choice and his run: then he bowls what he had in mind.</summary>
    private AutomatedBowlingData Planned
    {
        get
        {
            if (planned.For != match.Ball) planned = (match.Ball, GetCurrentBallDataForBot());
            return planned.Ball;
        }
    }

    /// <summary>His men stand there before anybody aims.</summary>
    public void SetField() => match.Innings.Captain.SetField(Planned.Field, learns: 100);

    public MyBowlingData GenerataBallData()
    {
        var plan = Planned;
        match.RunUp.OnClickBowlerSideChangeBtn(plan.Side);
        var delivery = new MyBowlingData();
        match.Delivery.FillCommon(delivery);
        delivery.finalSpeedValue = match.Delivery.GetFinalBowlingSpeedForBot(Within(plan.Speed));
        delivery.finalSpinValue = Within(plan.Turn) * MathF.Abs(match.Delivery.BallMovement.SpinDominant);
        (delivery.isNoBall, delivery.bowlerSide, delivery.fieldPresetIndex) = (plan.IsNoBall, (int)plan.Side, plan.Field);
        (delivery.pitchPointerPosx, delivery.pitchPointerPosz) =
            match.Marker.KeepAllowed(match.AtWork.Bowler.Line * FromPitch ?? Across(plan.Line), Within(Lengths[(int)plan.Length]));
        return delivery;
    }

    /// <summary>The balls of an over come one after the other, wides and no-balls counted in.</summary>
    private AutomatedBowlingData GetCurrentBallDataForBot()
    {
        var table = Tables.Get<AutomatedBowlingCn>("bot-matches");
        var over = match.Innings.ballCounter < Judge.BallsOfOver ? 0 : match.ComputersGoal.mIsChosseHardBowlingBotForSecondOver ? 2 : 1;
        if (match.IsTutorial) return table.Lesson[ball++ % table.Lesson.Length];
        var overs = match.Fixture.IsLocalBotMatch ? table.GetBotMatchCondition(match.Fixture.mCurrentMatchType).Overs : table.Practice;
        var balls = overs[Math.Min(over, overs.Length - 1)];
        return balls[ball++ % balls.Length];
    }

    private float Across(ScriptedLine line)
    {
        if (!match.StrikerIsLefty) return Within(Lines[(int)line]);
        return -Within(line == ScriptedLine.OutSideOff ? new Vector2(0.4f, 0.5f) : Lines[(int)line]);
    }

    private float Within(Vector2 range) => match.Chance.Float(range.X, range.Y);
}
