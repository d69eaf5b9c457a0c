"""What a place sounds like while nothing happens. Every one is a loop."""
from tones import *


def bird(song, hz):
    """A song is a row of (slide in semitones, length, pause)."""
    tone, phase = [], 0.0
    for slide, length, pause in song:
        count = int(length * RATE)
        for i in range(count):
            t = i / count
            phase += math.tau * hz * 2 ** (slide * t / 12) / RATE
            tone.append((math.sin(phase) + .08 * math.sin(2 * phase)) * math.sin(math.pi * t) ** 1.5)
        tone += [0.0] * int(pause * RATE)
    return tone


WARBLER = [(1, .42, .05), (9, .07, .02), (-8, .1, 0)]  # one long whistle, then a turn
TIT = [(-3, .09, .05), (-1, .13, .09)] * 3
SPARROW = [(-6, .05, .1), (-7, .045, .16), (-5, .05, 0)]
CUCKOO = [(-.3, .2, .13), (-.3, .01, 0)]


def wind(tape, seconds, *gusts):
    """Gusts are (pitch, level, side, how often it swells)."""
    for hz, level, side, turns in gusts:
        air = noise(seconds, hz, .7, loops=True)
        tape.add(shape(air, lambda t: 1 + .45 * math.sin(math.tau * turns * t / seconds + hz)), 0, level, side)
    return tape


def spring_birds():
    """Long enough that nobody waits for the next whistle."""
    tape = wind(Tape(71, loops=True), 71, (420, .25, -.6, 5), (700, .15, .6, 8))
    for song, hz, level, side, times in (
            (WARBLER, 2100, .13, -.4, (6.5, 43.2)), (WARBLER, 2450, .09, .7, (22.9, 64.1)),
            (TIT, 4300, .06, .6, (11.8, 13.7, 35.1, 56.4)), (SPARROW, 3700, .05, -.8, (2.4, 17.2, 18.1, 30.6, 39.9, 48.8, 49.9, 60.7, 69.2))):
        for at in times: tape.add(bird(song, hz * random.uniform(.98, 1.02)), at, level, side)
    for at in 52.2, 53.3:  # far away, two notes falling by a third
        tape.add(bird(CUCKOO[:1], 660), at, .09, .2).add(bird(CUCKOO[:1], 524), at + .36, .09, .2)
    return tape.save('SpringBirds', -35, 45)


def spring_night():
    """Under the stars: warm air, crickets near and far, and a small owl that asks one question."""
    tape = wind(Tape(37, loops=True), 37, (300, .25, -.5, 3), (520, .12, .6, 5))
    for hz, level, side, pause in (4300, .045, -.6, 1.9), (3900, .028, .7, 2.7), (4600, .02, .1, 3.4):
        at = random.uniform(0, 1)
        while at < 35:
            for i in range(random.choice((3, 4, 4, 5))): tape.add(bird([(0, .022, 0)], hz), at + i * .043, level, side)
            at += pause * random.uniform(.7, 1.5)
    for at in 8.4, 27.3: tape.add(bird([(-.6, .34, 0)], 610), at, .06, .5)
    return tape.save('SpringNight', -37, 40)


def pond_water():
    tape = Tape(18, loops=True)
    for hz, level, side, turns in (260, .3, -.5, 5), (520, .24, .5, 7), (1100, .1, 0, 4):
        water = noise(18, hz, 1.1, loops=True)
        tape.add(shape(water, lambda t: 1 + .3 * math.sin(math.tau * turns * t / 18 + hz)), 0, level, side)
    for _ in range(110):  # ripples run over pebbles in small groups
        at, side, hz = random.uniform(0, 18), random.uniform(-.8, .8), random.uniform(450, 1300)
        for k in range(random.randint(1, 4)):
            tape.add(drop(hz * random.uniform(.8, 1.3), random.uniform(1.2, 1.7), random.uniform(.05, .1)),
                     at + k * random.uniform(.05, .12), random.uniform(.05, .4), side)
    return tape.save('PondWater', -33, 18)


def pipe_sound():
    """A thin stream in hollow bamboo."""
    tape = Tape(7, loops=True)
    for hz, level, side, turns in (620, .2, -.3, 4), (1500, .07, .3, 6):
        water = noise(7, hz, .9, loops=True)
        tape.add(shape(water, lambda t: 1 + .25 * math.sin(math.tau * turns * t / 7 + hz)), 0, level, side)
    for _ in range(70):
        at, hz = random.uniform(0, 7), random.uniform(380, 900)
        tape.add(drop(hz, random.uniform(1.2, 1.6), random.uniform(.05, .1)), at, random.uniform(.1, .45), random.uniform(-.5, .5))
    return tape.save('pipeSound@loop', -30, 30, 1)

