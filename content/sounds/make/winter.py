"""What winter's games sound like: New Year at the gate, snow, a jar, ice."""
from tones import *
from animals import call

TOUCH, REWARD = -24, -21


# ---- at the gate ----

def lantern_lit():
    """A match, then the warm paper."""
    tape = Tape(1.6).add(fade(noise(.26, 3600, .7), .01, .22), 0, .5)
    return tape.add(bell(784, 1.2), .2, .3).add(bell(1176, 1.1), .28, .16).save('LanternLit', TOUCH, 25, 1)


def gate_drum():
    skin = knock(((92, 1.3, .5), (146, .8, .34), (214, .4, .2), (330, .2, .1)), .7)
    return Tape(1.4).add(skin).add(fade(noise(.05, 900, .8), .002, .04), 0, .3).save('GateDrum', REWARD, 25, 1)


def gate_gong():
    """It blooms after the stroke."""
    low = bell(196, 3.4, ((1, 1, 1), (1.52, .6, .8), (2.03, .5, .7), (2.71, .45, .5), (3.9, .3, .35), (5.2, .2, .2)))
    rush = shape(noise(2.4, 1500, .8), lambda t: math.sin(math.pi * min(1, t / 2.4)) ** .6 * math.exp(-2 * t))
    return Tape(3.6).add(low).add(rush, .03, .22).save('GateGong', REWARD, 32, 1)


def fuse():
    tape = Tape(1.2).add(shape(noise(1, 5200, .7), lambda t: .5 + .5 * math.sin(31 * t) ** 2), 0, .4)
    for _ in range(30): tape.add(fade(noise(.008, 3800, 1), .001, .006), random.uniform(0, .9), random.uniform(.3, 1))
    return tape.save('Fuse', TOUCH - 2, 10, 1)


def crackers():
    """A whole string of them, the last ones late."""
    tape, at = Tape(3.2), 0.0
    while at < 2.3:
        clap = fade(noise(.07, random.uniform(900, 2600), .5), .0005, .06)
        tape.add(clap, at, random.uniform(.5, 1), random.uniform(-.6, .6))
        tape.add(knock(((random.uniform(110, 190), 1, .06), )), at, .5)
        at += random.uniform(.02, .075) * (1 + max(0, at - 1.5) * 2)
    return tape.save('Crackers', REWARD, 30)


def xi_laughs():
    """From a big belly, in three pushes."""
    tape = Tape(1.8)
    for i in range(4):
        voice = call((168 - i * 9, 176 - i * 9, 112 - i * 7), (((420, 760, 460), 180, 1), ((1300,) * 2, 260, .3)), .2, .4, 40)
        tape.add(voice, i * .25, 1 - i * .12)
    return tape.save('XiLaughs', TOUCH, 18, 1)


# ---- snow ----

def crunch(tape, at, seconds, grains):
    for _ in range(grains):
        size = random.uniform(.006, .02)
        tape.add(fade(noise(size, random.uniform(1300, 3400), .9), .001, size * .7), at + random.uniform(0, seconds), random.uniform(.2, .8))
    return tape


def snow_lifted(): return crunch(Tape(.7), 0, .3, 60).save('SnowLifted', TOUCH - 2, 8, 1)


def snow_put():
    thud = knock(((84, 1, .12), (150, .5, .08)), .3)
    return crunch(Tape(.7).add(thud, .02), 0, .16, 60).save('SnowPut', TOUCH, 10, 1)


def snow_stacked():
    thud = knock(((128, 1, .1), (236, .5, .07)), .25)
    return crunch(Tape(.7).add(thud, .02), 0, .12, 45).save('SnowStacked', TOUCH, 10, 1)


def snow_rolls():
    """It rolls off, and mutters."""
    tape = Tape(1.3)
    for k in range(5): crunch(tape, k * .13, .08, 26)
    for at, hz in (.62, 300), (.82, 232): tape.add(string(hz, .2, .9, .3, nail=.02), at, .7)
    return tape.save('SnowRolls', TOUCH, 12, 1)


# ---- a jar ----

GLASS = (1480, .5, .16), (2630, .3, .1), (3910, .15, .06)


def jar_filled():
    tape = Tape(.9).add(drop(360, 2, .15)).add(drop(560, 1.6, .1), .09, .5)
    return tape.add(knock(GLASS), .02, .25).save('JarFilled', TOUCH, 16, 1)


def jar_emptied():
    return Tape(.8).add(drop(720, .5, .14)).add(knock(GLASS), .1, .4).save('JarEmptied', TOUCH, 16, 1)


def jar_burps():
    tape = Tape(1.4)
    for i in range(9): tape.add(drop(random.uniform(150, 290), 1.7, .14), i * .07, random.uniform(.5, 1))
    return tape.add(string(116, .4, .9, .5, nail=.02), .66, .9).save('JarBurps', TOUCH, 16, 1)


def jar_closed():
    clay = knock(((420, 1, .09), (860, .6, .07), (1390, .3, .05)))
    return Tape(.8).add(clay).add(clay, .09, .5).add(drop(300, 1.8, .12), .26, .6).save('JarClosed', TOUCH, 18, 1)


# ---- ice ----

ICE = (1180, .8, .09), (2040, .7, .07), (3320, .4, .05)


def ice_lifted():
    return Tape(.8).add(knock(ICE)).add(drop(480, 1.7, .1), .05, .5).add(fade(noise(.3, 2400, .8), .04, .22), .08, .18).save('IceLifted', TOUCH, 14, 1)


def ice_knocks():
    return Tape(.5).add(knock(ICE)).add(knock(ICE), .1, .6).save('IceKnocks', TOUCH - 2, 12, 1)


def ice_stored():
    """It slides down, and lands in a deep room."""
    slide = shape(noise(.4, 1700, .8), lambda t: t / .4)
    thud = knock(((76, 1.1, .3), (142, .8, .2), (1180, .2, .05)), .5)
    return Tape(1.6).add(slide, 0, .3).add(thud, .42).save('IceStored', TOUCH, 42, 1)
