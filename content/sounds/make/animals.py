"""Who lives in the village. Every call is a buzzing tone that a mouth shapes."""
from tones import *

CALL = -26


def between(points, t):
    """The value at that part of the way, on a line through evenly spaced points."""
    place = t * (len(points) - 1)
    i = min(int(place), len(points) - 2)
    return points[i] + (points[i + 1] - points[i]) * (place - i)


def call(pitches, mouths, seconds, rough=0.0, shake=30.0):
    """pitches: the way of the tone in Hz. mouths: the way of each resonance, as (points in Hz, width, level)."""
    count, phase, tone = int(seconds * RATE), 0.0, []
    gains = []
    for i in range(count):
        t = i / count
        hz = between(pitches, t)
        phase += math.tau * hz / RATE
        if i % 64 == 0:
            shapes = [(between(points, t), width, level) for points, width, level in mouths]
            gains = [(n, sum(level / (1 + ((n * hz - f) / width) ** 2) for f, width, level in shapes) / n ** .3)
                     for n in range(1, min(24, int(9000 / hz)) + 1)]
        flutter = 1 - rough * (.5 + .5 * math.sin(math.tau * shake * i / RATE))
        tone.append(flutter * sum(gain * math.sin(n * phase) for n, gain in gains))
    return fade(tone, min(.03, seconds / 4), seconds / 2.5)


def cat():
    meow = call((520, 690, 640, 470), (((700, 1500, 900), 260, 1), ((2300, 2700, 2000), 400, .3)), .6)
    return Tape(1.2).add(meow).save('Cat', CALL, 14, 1)


def dog():
    bark = call((190, 330, 170), (((450, 900, 500), 200, 1), ((1500, 1800, 1200), 350, .35)), .15, .3, 55)
    return Tape(1).add(bark).add(bark, .24, .8).save('Dog', CALL, 14, 1)


def pig():
    tape = Tape(1)
    for at, hz, level in (0, 150, .8), (.2, 185, 1):
        tape.add(call((hz, hz * 1.25, hz * .9), (((420, 620, 380), 130, 1), ((1350,) * 2, 250, .3)), .17, .8, 34), at, level)
    return tape.save('Pig', CALL, 10, 1)


def buffalo():
    moo = call((98, 128, 124, 92), (((260, 480, 520, 300), 120, 1), ((900,) * 2, 200, .25)), 1.25, .12, 24)
    return Tape(2).add(moo).save('Buffalo', CALL, 22, 1)


def hen():
    tape = Tape(1.3)
    for at, hz, length in (0, 390, .07), (.17, 380, .07), (.33, 400, .08), (.5, 520, .24):
        tape.add(call((hz, hz * 1.2, hz * .95), (((1100, 1500, 1000), 300, 1), ((2900,) * 2, 500, .25)), length, .3, 60), at)
    return tape.save('Hen', CALL, 10, 1)


def rooster():
    tape, throat = Tape(2.4), (((900, 1500, 1250), 330, 1), ((2600,) * 2, 520, .35))
    for at, length, pitches in ((0, .16, (400, 470)), (.2, .15, (520, 610, 590)), (.38, .2, (600, 700, 650)), (.62, 1.05, (690, 860, 800, 520, 380))):
        tape.add(call(pitches, throat, length, .22, 48), at)
    return tape.save('Rooster', CALL, 10, 1)


def chick():
    tape = Tape(.8)
    for at, hz in (0, 3300), (.15, 3600), (.34, 3400):
        tape.add(call((hz, hz * 1.22, hz * 1.05), (((hz,) * 2, 2000, 1),), .08), at, .6)
    return tape.save('Chick', CALL - 4, 12, 1)


def frog():
    tape = Tape(1)
    for at, level in (0, .7), (.26, 1):
        tape.add(call((150, 190), (((620, 900), 150, 1), ((1700, 2000), 250, .3)), .17, .9, 46), at, level)
    return tape.save('Frog', CALL, 18, 1)


def swallow():
    tape = Tape(1.2)
    for at, hz, length in (0, 3100, .06), (.09, 3500, .05), (.17, 2900, .07), (.27, 3700, .05), (.36, 3200, .16):
        tape.add(call((hz, hz * 1.3, hz * .9), (((hz * 1.1,) * 2, 2500, 1),), length), at, .6)
    return tape.save('Swallow', CALL - 3, 24, 1)


def gorsel():
    """Somebody small giggles behind a leaf."""
    tape = Tape(1.1)
    for at, hz, level in (0, 640, .8), (.13, 760, 1), (.26, 700, .9), (.4, 860, .8), (.54, 940, .5):
        tape.add(call((hz, hz * 1.16, hz * .92), (((900, 1300), 260, 1), ((2700,) * 2, 400, .4)), .1), at, level)
    return tape.save('Gorsel', CALL - 3, 14, 1)


def cricket():
    """Two short songs from the grass."""
    rub = [math.sin(math.tau * 4300 * i / RATE) + .3 * math.sin(math.tau * 8600 * i / RATE) for i in range(700)]
    wing = fade(rub, .004, .01)
    tape = Tape(1)
    for at in (0, .26):
        for i in range(5): tape.add(wing, at + i * .026, .5 + i * .12)
    return tape.save('Cricket', CALL - 2, 12, 1)


def hop():
    """He lands on a blade of grass."""
    feet = knock(((760, 1, .03), (1500, .4, .02)))
    return Tape(.3).add(fade(noise(.05, 2900, .8), .004, .04), 0, .4).add(feet, .01, .5).save('Hop', CALL - 2, 8, 1)


def fish_leaps():
    """Drops fall from its back."""
    tape = Tape(.7).add(fade(noise(.12, 1900, .7), .01, .1), 0, .3)
    for at, hz, level in (.02, 520, .7), (.07, 780, .5), (.13, 1040, .35), (.2, 900, .2): tape.add(drop(hz, 1.5, .08), at, level)
    return tape.save('FishLeaps', -28, 14, 1)


def fish_dives():
    tape = Tape(.8).add(fade(noise(.22, 1100, .6), .005, .2), 0, .5)
    for at, hz, level in (.01, 300, 1), (.1, 560, .5), (.18, 760, .3): tape.add(drop(hz, 1.7, .13), at, level)
    return tape.save('FishDives', -26, 16, 1)


def fish_caught():
    """It drops on soft wicker, which creaks, and a string is glad."""
    wicker = knock(((240, 1, .08), (530, .5, .05), (1180, .3, .03)))
    tape = Tape(1.2).add(wicker, 0, .9).add(wicker, .07, .4)
    return tape.add(string(784, 1, .6, 1), .05, .5).add(string(1175, 1, .6, 1), .13, .4).save('FishCaught', -24, 20, 1)


def tiger_snores():
    """Out it goes in one long breath, and comes back in through a nose that flutters."""
    out = shape(noise(1.3, 620, .7), lambda t: math.sin(math.pi * min(1, t / 1.3)) ** 1.4)
    back = call((58, 66, 62), (((230, 380, 300), 120, 1), ((800, 1100, 900), 260, .3)), 1.3, .9, 24)
    return Tape(3.8).add(fade(out, .1, .5), 0, .4).add(back, 1.95, .8).save('TigerSnores', CALL, 18, 1)


def tiger_yawns():
    yawn = call((96, 150, 172, 140, 92, 74), (((320, 760, 980, 700, 380), 190, 1), ((1300, 1700, 1500, 1000), 320, .35)), 1.5, .35, 27)
    air = shape(noise(1.4, 900, .7), lambda t: math.sin(math.pi * min(1, t / 1.4)))
    return Tape(2.2).add(yawn).add(fade(air, .2, .5), .05, .25).save('TigerYawns', CALL + 1, 26, 1)


def tiger_purrs():
    purr = call((54, 60, 56), (((190, 260, 210), 110, 1), ((620, 760, 640), 220, .25)), 1.5, 1, 25)
    return Tape(1.8).add(fade(purr, .2, .4)).save('TigerPurrs', CALL, 10, 1)


def tiger_eats():
    """Three bites, and a little chewing after each."""
    tape = Tape(2.2)
    for bite in 0, .5, 1:
        for at, hz, level in (0, 1500, 1), (.03, 2300, .7), (.07, 1100, .6), (.22, 900, .35), (.34, 800, .25):
            tape.add(fade(noise(.07, hz, .6), .002, .06), bite + at, level)
    return tape.save('TigerEats', CALL - 2, 8, 1)


def egg_cracks():
    shell = knock(((2100, 1, .02), (3400, .6, .015), (1300, .4, .03)))
    tape = Tape(1.2)
    for at, level in (0, .5), (.22, .6), (.46, .8), (.54, .5), (.8, 1), (.83, .7), (.88, .5): tape.add(shell, at, level)
    return tape.save('EggCracks', CALL - 1, 10, 1)


def frog_drums():
    """On the bottom of a bucket: a roll, and a word of pride."""
    wood = knock(((196, 1, .14), (430, .6, .09), (905, .35, .05)))
    tape = Tape(1.4)
    for at, level in (0, .7), (.13, .5), (.26, .8), (.33, .6), (.4, .7), (.47, 1): tape.add(wood, at, level)
    return tape.add(call((160, 205), (((640, 960), 150, 1), ((1750, 2050), 250, .3)), .18, .9, 46), .62, .9).save('FrogDrums', CALL + 1, 16, 1)


def rabbit_munches():
    """Fresh leaves, and very fast teeth."""
    tape = Tape(1.2)
    for i in range(9): tape.add(fade(noise(.05, 2300 + i % 3 * 500, .7), .002, .045), i * .09, .9 - i * .06)
    return tape.save('RabbitMunches', CALL - 1, 8, 1)


def rabbit_leaps():
    """Cabbages tumble on boards, and soft feet are off."""
    tape, paw = Tape(1.3), knock(((130, 1, .09), (270, .4, .05)))
    for at, hz in (0, 210), (.12, 260), (.27, 190): tape.add(knock(((hz, 1, .1), (hz * 2.2, .4, .06))), at, .8).add(fade(noise(.1, 2600, .8), .005, .09), at, .3)
    for at in .45, .68, .91: tape.add(paw, at, .8)
    return tape.save('RabbitLeaps', CALL, 12, 1)


def ants_scatter():
    """Many very small shoes."""
    tape = Tape(1.1)
    for i in range(26): tape.add(knock(((2100 + i % 5 * 260, 1, .012), (3600, .4, .008))), .036 * i, .8 - i * .025, math.sin(i))
    return tape.save('AntsScatter', CALL - 3, 8, 1)


def woodworm():
    """A knock from within, and a small voice."""
    tape, log = Tape(1.2), knock(((520, 1, .06), (1130, .5, .04)))
    for at in 0, .14, .38: tape.add(log, at, .8)
    for at, hz in (.6, 900), (.74, 1180): tape.add(call((hz, hz * 1.2, hz), (((hz * 1.1,) * 2, 600, 1),), .11), at, .5)
    return tape.save('Woodworm', CALL, 14, 1)


def sneeze():
    """An old man's: he draws breath twice, and then."""
    tape = Tape(1.9)
    for at, hz in (0, 210), (.34, 250): tape.add(call((hz, hz * 1.3), (((700, 1000), 260, 1), ((1500,) * 2, 400, .3)), .2, .3, 30), at, .35).add(fade(noise(.2, 1500, .8), .1, .05), at, .2)
    tape.add(fade(noise(.32, 3300, .7), .004, .28), .78, 1)
    return tape.add(call((330, 240, 150), (((900, 600, 400), 240, 1), ((2100, 1500), 400, .4)), .34, .3, 40), .8, .9).save('Sneeze', CALL + 2, 18, 1)


def sneeze_comes():
    """It tickles, it comes, and then it doesn't."""
    tape = Tape(1.7)
    for at, hz in (0, 200), (.32, 235), (.64, 280): tape.add(call((hz, hz * 1.3), (((700, 1000), 260, 1), ((1500,) * 2, 400, .3)), .2, .3, 30), at, .6).add(fade(noise(.2, 1500, .8), .1, .05), at, .3)
    return tape.add(call((220, 170, 130), (((500, 380), 200, 1),), .4, .2, 30), 1.1, .4).save('SneezeComes', CALL, 14, 1)
