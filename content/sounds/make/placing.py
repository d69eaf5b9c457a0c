"""Things that find their place: stone rings, an old man who doubts, clouds that meet."""
from tones import *
from animals import call

TOUCH, REWARD = -25, -21


def god_murmurs():
    """No, no: friendly, with a closed mouth."""
    tape = Tape(1.3)
    for at, hz in (0, 172), (.36, 146):
        tape.add(call((hz, hz * 1.04, hz * .9), (((270, 310, 270), 120, 1), ((900,) * 2, 200, .12)), .27, .25, 20), at)
    return tape.save('GodMurmurs', TOUCH, 20, 1)


def grind(tape, at, seconds, level):
    """Stone on stone, rough at first."""
    rough = shape(noise(seconds, 380, .8), lambda t: math.sin(math.pi * min(1, t / seconds)) ** .7 * (.7 + .3 * math.sin(150 * t)))
    return tape.add(rough, at, level).add(shape(noise(seconds, 1500, .9), lambda t: math.sin(math.pi * min(1, t / seconds))), at, level * .15)


def stone_opens():
    stone = knock(((92, 1.2, .3), (204, .7, .2), (460, .3, .08)), .5)
    return grind(Tape(1.8), 0, .9, .8).add(stone, .86).add(stone, .98, .4).save('StoneOpens', REWARD - 2, 30, 1)


def ring_turns():
    return grind(Tape(.4), 0, .09, .6).add(knock(((340, 1, .05), (820, .4, .03))), .05, .7).save('RingTurns', TOUCH - 2, 12, 1)


def ring_rests():
    """It has found its notch."""
    stone = knock(((168, 1.2, .18), (390, .6, .1), (910, .3, .05)), .3)
    return Tape(1.8).add(stone, 0, .9).add(bell(784, 1.4), .05, .3).add(bell(1176, 1.4), .13, .22).save('RingRests', REWARD - 1, 28, 1)


def clouds_join():
    """Soft against soft, and a drop of rain."""
    air = shape(noise(.8, 700, .6), lambda t: math.sin(math.pi * min(1, t / .8)) ** 2)
    return Tape(1.4).add(air, 0, .8).add(drop(300, 2, .2), .3, .5).add(drop(620, 1.6, .1), .46, .3).save('CloudsJoin', TOUCH, 26, 1)
