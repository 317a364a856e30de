"""The five pieces of the menus, which are loops, each with its own land, pace and colour; and what is heard of music in a match."""
import numpy as np

from score import Score, loop
from tone import overtones, save

four = [(0, 0, 0.9), (1.5, 0, 0.4), (2, 7, 0.8), (3, 4, 0.45), (3.5, 7, 0.4)]


def summer_final(s, at):
    """QuorvaleBGM: a sunny march for the ground on match day. Brass has the tune, steel pans answer, everybody claps."""
    brass, pans, guitar, bass, strings, horn = (s.voice(61, 92, 58, 45), s.voice(114, 108, 84, 50), s.voice(25, 90, 40, 25), s.voice(33, 96, 64, 10),
                                                s.voice(48, 84, 70, 70), s.voice(60, 74, 46, 60)) if at == 0 else range(6)
    if at == 0: s.drummer(96)
    verse, lift = "C G Am F C G F G", "F G Em Am F G C C7"
    song = f"{verse} {lift} {verse} {lift}"
    s.chords(guitar, at, song, 4, "x..xx.x.x..xx.xx", 62, 57)
    s.bass(bass, at, song, 4, four)
    s.chords(strings, at + 32, lift, 4, "x" + "." * 15, 58, 64)
    s.chords(strings, at + 96, lift, 4, "x" + "." * 15, 64, 67)
    a = "g4:.75 c5:.75 e5:.5 d5:1 c5:.5 b4:.5 d5:.75 g4:.75 b4:.5 d5:2 e5:.75 c5:.75 a4:.5 c5:1 e5:.5 f5:.5 e5:.5 d5:.5 c5:1 a4:2"
    b = "g4:.75 c5:.75 e5:.5 g5:1 e5:.5 c5:.5 d5:.75 b4:.75 g4:.5 b4:2 a4:.5 c5:.5 f5:.5 a5:.5 g5:1 f5:1 g5:1.5 d5:.5 g5:1 r:1"
    s.tune(brass, at, a, 88)
    s.tune(brass, at + 16, b, 92)
    answer = "a5:.5 c6 a5 f5 a5:1 r b5:.5 d6 b5 g5 b5:1 r g5:.5 b5 g5 e5 g5:1 r a5:.5 c6 e6 c6 a5:1 r"
    close = "a5:.5 c6 f6 c6 a5:1 c6 b5:.5 d6 g6 d6 b5:1 d6 c6:.5 e6 g6 e6 c6:1 g5 c6:1 r:3"
    s.tune(pans, at + 32, answer + " " + close, 84)
    s.tune(brass, at + 64, a, 94)
    s.tune(horn, at + 64, a, 70, -12)
    s.tune(brass, at + 80, b, 98)
    s.tune(horn, at + 80, b, 74, -12)
    s.tune(pans, at + 96, answer + " " + close, 88)
    s.tune(brass, at + 96, "r:3 f4+a4:.5 f4+a4 r:3 g4+b4:.5 g4+b4 r:3 g4+b4:.5 g4+b4 r:3 a4+c5:.5 a4+c5 r:3 f4+a4:.5 f4+a4 r:3 g4+b4:.5 g4+b4 c5+e5:2 g4+c5:2 e5+g5:1 r:3", 82)
    s.beat(at, 8, 86, kick="X...x...X..xx...", clap="....x.......x...", shaker="x.oxx.oxx.oxx.ox", tamb="..x...x...x...x.")
    s.beat(at + 32, 8, 90, kick="X...x..xX...x...", snare="....x.......x..o", hat="x.x.x.x.x.x.x.x.", clap="....x.......x.xx")
    s.beat(at + 64, 8, 94, kick="X...x...X..xx...", snare="....x.......x...", clap="....x.......x...", hat="xoxoxoxoxoxoxoxo", tamb="..x...x...x...x.")
    s.beat(at + 96, 8, 96, kick="X...x..xX...x...", snare="....x..o....x.ox", clap="....x.......x...", open="..x...x...x...x.", hat="x.x.x.x.x.x.x.x.")
    s.beat(at, 1, 84, crash="x" + "." * 15)
    s.beat(at + 64, 1, 84, crash="x" + "." * 15)


def evening_nets(s, at):
    """LostDancer: late sun over the nets. Marimba and electric piano turn round each other, the drums hardly touch the ground."""
    marimba, piano, bass, pad, flute = (s.voice(12, 118, 76, 70), s.voice(4, 56, 50, 50), s.voice(32, 82, 64, 10), s.voice(89, 84, 64, 90),
                                        s.voice(73, 92, 58, 80)) if at == 0 else range(5)
    if at == 0: s.drummer(72, 25, 45)
    song = "Dm9 G9 Cmaj7 Am7 Dm9 G9 Em7 A7 Fmaj7 G9 Em7 Am7 Dm7 Fmaj7 Gsus G7"
    s.chords(piano, at, song, 4, "x.....x...x.....", 62, 57)
    s.chords(pad, at, song, 4, "x" + "." * 15, 54, 60)
    s.bass(bass, at, song, 4, [(0, 0, 1.4), (1.5, 7, 0.4), (2.5, 0, 0.9), (3.5, 12, 0.4)], 84)
    turn = "r:.5 f5 a5 e6 d6 a5 r f5 r b5 d6 f6 d6 b5 a5 g5 r e5 g5 b5 g5 e5 d5:1 r:.5 c5 e5 g5 a5 g5 e5:1"
    s.tune(marimba, at, turn, 84)
    s.tune(marimba, at + 16, "r:.5 f5 a5 e6 d6 a5 r f5 r b5 d6 f6 d6 b5 a5 g5 r g5 b5 e6 d6 b5 g5:1 r:.5 e5 g5 c#6 a5 g5 e5:1", 84)
    s.tune(flute, at + 32, "a5:1.5 g5:.5 e5:1 c5:1 b5:1.5 a5:.5 g5:2 g5:1.5 a5:.5 e5:1 b4:1 c5:3 r:1 f5:1.5 e5:.5 d5:1 a4:1 c5:1.5 d5:.5 e5:2 d5:3 c5:1 d5:1.5 b4:2.5", 74)
    s.tune(marimba, at + 32, "c6:.5 r a5 r e5 r a5 r d6 r b5 r f5 r b5 r b5 r g5 r d5 r g5 r c6 r a5 r e5 r a5 r "
           "c6 r a5 r f5 r a5 r c6 r a5 r f5 r a5 r d6 r c6 r g5 r c6 r d6 r b5 r f5 r b5 r", 62)
    s.beat(at, 8, 66, kick="x.....x...x.....", rim="....x.......x..o", shaker="x.oxx.oxx.oxx.ox")
    s.beat(at + 32, 8, 72, kick="x.....x...x..x..", rim="....x.......x...", hat="x.x.x.xox.x.x.xo", triangle="......x.........")


def night_market(s, at):
    """FireDancer: torches, nylon strings and hand drums. Fast, in the old Spanish mode, with trumpets that throw sparks."""
    guitar, strum, bass, horn, strings = (s.voice(24, 100, 54, 45), s.voice(24, 74, 80, 30), s.voice(32, 96, 64, 10), s.voice(56, 96, 70, 55),
                                          s.voice(45, 76, 40, 60)) if at == 0 else range(5)
    if at == 0: s.drummer(100)
    first, second = "Am G F E Am G F E", "Dm Am E Am Dm G C E"
    song = f"{first} {second} {first} {second}"
    s.chords(strum, at, song, 4, "X.xxX.x.XxxxX.xx", 64, 57, 0.2)
    s.bass(bass, at, song, 4, [(0, 0, 0.7), (0.75, 0, 0.5), (1.5, 7, 0.5), (2, 12, 0.5), (2.75, 7, 0.5), (3.5, 0, 0.4)], 92)
    run = "a4:.25 b4 c5 d5 e5:.5 e5:.25 f5 e5:.5 d5 c5 b4 b4:.25 c5 d5 e5 d5:.5 d5:.25 e5 d5:.5 c5 b4 a4 a4:.25 b4 c5 d5 c5:.5 c5:.25 d5 c5:.5 b4 a4 f4 g#4:.25 a4 b4 c5 b4:.5 a4 g#4:1 e4"
    reply = "e5:.25 f5 e5 d5 c5:.5 a4 e5 a5 e5 c5 d5:.25 e5 d5 c5 b4:.5 g4 d5 g5 d5 b4 c5:.25 d5 c5 b4 a4:.5 f4 c5 f5 c5 a4 b4:.25 c5 b4 a4 g#4:.5 b4 e5:1.5 r:.5"
    for start in (0, 64):
        s.tune(guitar, at + start, run + " " + reply, 94)
    shout = "f5:.75 e5 d5:.5 a5:2 e5:.75 d5 c5:.5 a4:2 g#4:.5 b4 d5 e5 f5 e5 d5 b4 c5:.75 b4 a4:.5 e5:2 f5:.75 e5 d5:.5 a5:2 b5:.75 a5 g5:.5 d5:2 e5:.5 g5 c6 g5 e5 g5 c5 e5 b5:1 g#5 e5:1.5 r:.5"
    s.tune(horn, at + 32, shout, 86)
    s.tune(horn, at + 96, shout, 92)
    s.tune(guitar, at + 96, shout, 70, -12)
    s.chords(strings, at + 64, first, 4, "x.x.x.x.x.x.x.x.", 62, 69, 0.15)
    s.beat(at, 8, 82, conga="x..xx..x..x.x.x.", tumba="......x.......xx", slap="..x.......x.....", castanet="....x.x.....x.xx", clap="............x...")
    s.beat(at + 32, 8, 88, kick="X..x..x.X..x..x.", conga="x..xx..x..x.x.x.", slap="..x.......x.....", clap="....x..x....x...", cabasa="xoxoxoxoxoxoxoxo")
    s.beat(at + 64, 8, 90, kick="X..x..x.X..x..x.", castanet="x.xxx.x.x.xxx.xx", tumba="......x.......xx", clap="....x.......x..x")
    s.beat(at + 96, 8, 94, kick="X..x..x.X..x..x.", timbale="..x..x....x.xx..", conga="x..xx..x..x.x.x.", clap="....x..x....x...", cabasa="xoxoxoxoxoxoxoxo", crash="x" + "." * 127)


def ghost_keeper(s, at):
    """Ghouls: somebody haunts the old pavilion and keeps wicket there. Plucked strings tiptoe, a bassoon grumbles, a saw sings."""
    pluck, bassoon, bells, saw, tuba, choir = (s.voice(45, 100, 50, 55), s.voice(70, 92, 74, 45), s.voice(9, 112, 88, 80), s.voice(78, 74, 40, 90),
                                               s.voice(58, 84, 64, 30), s.voice(52, 92, 64, 90)) if at == 0 else range(6)
    if at == 0: s.drummer(84, 0, 60)
    song = "Cm Cm Fm Cm Ab G Cm G Fm Cm Ab Eb Fm Cm G Cm"
    s.chords(pluck, at, song, 4, "....x.......x...", 72, 60, 0.2)
    s.bass(tuba, at, song, 4, [(0, 0, 0.4), (2, 7, 0.4)], 88)
    creep = "c4:.5 r eb4 r g4 r f#4 g4 c4 r eb4 r g4:1 r f4:.5 r ab4 r c5 b4 c5 ab4 g4 f#4 g4 eb4 c4:1 r"
    s.tune(bassoon, at, creep, 88)
    s.tune(bassoon, at + 16, "ab4:.5 r c5 ab4 eb4 r ab4 r g4 r b4 g4 d4 r g4 r c4 eb4 g4 c5 b4 c5 g4 eb4 d4 b3 d4 f4 g4:1 r", 88)
    s.tune(pluck, at, creep, 66, 12)
    s.tune(saw, at + 32, "c6:1.5 ab5:.5 f5:2 eb5:1.5 g5:.5 c6:2 c6:1.5 eb6:.5 ab5:2 bb5:1.5 g5:.5 eb5:2 f5:1 ab5 c6 d6 eb6:1.5 c6:.5 g5:2 b5:1 d6 f6 d6 c6:3 r:1", 76)
    s.chords(choir, at + 32, "Fm Cm Ab Eb Fm Cm G Cm", 4, "x" + "." * 15, 60, 60)
    s.tune(bells, at + 32, "r:3 f6:.5 c6 r:3 g6:.5 eb6 r:3 ab6:.5 eb6 r:3 g6:.5 eb6 r:3 f6:.5 c6 r:3 g6:.5 eb6 r:3 g6:.5 d6 r:3 eb6:.5 c6", 72)
    s.beat(at, 8, 76, kick="x.......x.......", rim="....x.......x...", blocklow="..............x.", block="......x........x")
    s.beat(at + 32, 8, 80, kick="x.......x..x....", rim="....x.......x.o.", block="..x...x...x...x.", guiro="x.......x.......", shaker="xoxoxoxoxoxoxoxo")


def street_swagger(s, at):
    """WhatYouKnowAbout: bat over the shoulder, cap turned round. Thumbed bass, clavinet, a saxophone, and horns that have the last word."""
    bass, clav, organ, horns, lead = (s.voice(36, 108, 64, 5), s.voice(7, 74, 40, 20), s.voice(16, 84, 86, 40), s.voice(61, 66, 60, 40),
                                      s.voice(65, 104, 74, 45)) if at == 0 else range(5)
    if at == 0: s.drummer(108, 0, 15)
    song = "Em7 Em7 A7 A7 Em7 Em7 C7 B7 Am7 Bm7 Em7 Em7 Am7 Bm7 C7 B7"
    s.bass(bass, at, song, 4, [(0, 0, 0.4), (0.75, 0, 0.2), (1.25, 12, 0.2), (1.5, 10, 0.4), (2.25, 0, 0.2), (2.75, 7, 0.2), (3, 10, 0.3), (3.5, 12, 0.2)], 100, 28)
    s.chords(clav, at, song, 4, "..x..x..x.x..xx.", 72, 59, 0.16)
    s.chords(organ, at + 32, "Am7 Bm7 Em7 Em7 Am7 Bm7 C7 B7", 4, "x" + "." * 15, 58, 62)
    stab = "r:1.5 e4+g4+b4!:.25 r:.5 e4+g4+b4!:.25 r:1.5 r:2.5 d5:.25 b4 a4:.5 g4:.5"
    s.tune(horns, at, stab, 90, 0, 2)
    s.tune(horns, at + 16, stab, 92)
    s.tune(horns, at + 24, "c5+e5+g5!:.5 r g4 c5 e5:.25 g5 r:.5 e5:1 b4+d#5+a5!:.5 r f#5 a5 b5!:1 r", 94)
    hook = "e5:.25 g5 a5 r:.25 b5:.5 a5:.25 g5 a5:.5 g5 e5:1 f#5:.25 a5 b5 r:.25 d6:.5 b5:.25 a5 b5:.5 a5 f#5:1 g5:.5 b5 e6 d6:.25 b5 r:.5 a5 g5 e5 b4:.5 d5 e5:1 r:2"
    last = "e5:.25 g5 a5 r:.25 b5:.5 a5:.25 g5 a5:.5 g5 e5:1 f#5:.25 a5 b5 r:.25 d6:.5 b5:.25 a5 b5:.5 a5 f#5:1 g5:.5 e5 g5 bb5 c6:1 g5 f#5:.5 a5 b5 d#6 b5:2"
    s.tune(lead, at + 32, hook + " " + last, 88)
    s.beat(at, 8, 94, kick="X..x..x...x..x..", snare="....X..o.o..X..o", hat="x.xox.xox.xox.xo")
    s.beat(at + 32, 8, 96, kick="X..x..x...x..x..", snare="....X..o.o..X..o", clap="....x.......x...", hat="xoxoxoxoxoxoxoxo", bell="x...x...x...x...", crash="x" + "." * 127)


def sting(tune, chords, pace=126, beats=4, low=None, drums=None, tail=1.4):
    """A few notes of brass in the key of the menu's march, with a drum under them."""
    s = Score(pace)
    brass, horn, bass = s.voice(61, 104, 58, 55), s.voice(60, 84, 46, 60), s.voice(58, 92, 64, 30)
    s.drummer(104, 0, 45)
    s.tune(brass, 0, tune, 100)
    s.tune(horn, 0, tune, 78, -12)
    if chords:
        s.chords(s.voice(48, 80, 70, 70), 0, chords, beats / len(chords.split()), "x" + "." * 15, 74, 60)
    if low:
        s.tune(bass, 0, low, 96)
    if drums:
        s.beat(0, 1, 100, **drums)
    return s.play(beats, tail)


STINGS = {
    "sting-over": dict(tune="g4:.5 c5 e5:1", chords="C", beats=2, drums=dict(kick="X...x...", crash="x" + "." * 15)),
    "sting-four": dict(tune="g4:.25 c5 e5 g5:.5 r:.25 e5:.25 g5:1.5", chords="C", beats=3, drums=dict(kick="X...x.x.....", crash="x" + "." * 15, snare="....x...........")),
    "sting-six": dict(tune="c5:.25 e5 g5 c6:.5 r:.25 a5+c6:.5 b5+d6 c6+e6:2", chords="F G C C", beats=5, low="f2:.5 f2 g2:1 c2:2", drums=dict(kick="X.x.X.x.X.......", snare="..x.x.x.........", crash="x.......x.......")),
    "sting-wicket": dict(tune="g4:.25 g4 g4 c5:.5 r:.25 e5+g5:.5 c5+e5+g5:1.5", chords="C", beats=4, low="c2:1 g2:.5 c2:2", drums=dict(kick="X.X.X...X.......", snare="x.x.x...x.......", crash="........x.......")),
    "sting-out": dict(tune="c5:.25 b4 bb4 a4:.5 r:.25 e4+a4+c5:1.5", chords="Am", beats=3, low="a1:1 e2:.5 a1:1.5", drums=dict(low="X.X.X...........", kick="X.......x.......", crash="........x.......")),
    "sting-win": dict(tune="g4:.75 c5 e5:.5 g5:1 e5:.5 g5 a5:.5 g5 b5 c6:3", chords="C F G C", beats=8, low="c2:2 f2 g2 c2", drums=dict(kick="X...x...X..xx...", snare="....x.......x.xx", crash="x" + "." * 15), tail=2),
    "sting-loss": dict(tune="e5:.75 d5 c5:.5 b4:1 a4 g4:2.5", chords="Am F Em C", beats=7, low="a1:2 f1 e1 c2:1.5"),
}


def last_over(ball):
    """Drums under the last over: each ball adds a voice."""
    def write(s, at):
        if at == 0:
            s.drummer(100, 0, 40)
        rows = [dict(surdo="X.......x.......", low="........x......."), dict(kick="X...x...X...x..."), dict(shaker="xoxoxoxoxoxoxoxo"), dict(conga="..xx..x...xx..x."),
                dict(clap="....x.......x..."), dict(timbale="x..x..x.x.x.x.xx", mid="..............xx")]
        for row in rows[:ball + 1]:
            s.beat(at, 4, 74 + 4 * ball, **row)
        if ball >= 3:
            low = s.voice(45, 88, 64, 50) if at == 0 else 0
            s.tune(low, at, "a2:.5 a2 c3 a2 e3 a2 c3 d3", 78, 0, 4)
    return write


def audible(sound):
    """Drums that one hears on a laptop, too: their bass gets its overtones. It goes round, so that the seam stays unheard."""
    return overtones(np.vstack([sound, sound]))[len(sound):]


def make():
    for name, write, pace, beats, swing in [("QuorvaleBGM", summer_final, 126, 128, 0.0), ("LostDancer", evening_nets, 88, 64, 0.04),
                                            ("FireDancer", night_market, 138, 128, 0.0), ("Ghouls", ghost_keeper, 104, 64, 0.05),
                                            ("WhatYouKnowAbout", street_swagger, 98, 64, 0.03)]:
        save(name, lambda: loop(write, pace, beats, swing=swing), -18, loop=True, quality=3)
    for name, written in STINGS.items():
        save(name, lambda: sting(**written), -18, quality=3)
    for ball in range(6):
        save(f"last-over-{ball + 1}", lambda: audible(loop(last_over(ball), 108 + 3 * ball, 16)), -21, loop=True, quality=2)
