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


def spring_birds():
    tape = Tape(24, loops=True)
    for hz, level, side, turns in (420, .5, -.6, 2), (700, .3, .6, 3):
        wind = noise(24, hz, .7, loops=True)
        tape.add(shape(wind, lambda t: 1 + .45 * math.sin(math.tau * turns * t / 24 + hz)), 0, level * .5, side)
    for song, hz, level, side, times in (
            (WARBLER, 2100, .34, -.4, (1.5, 9.2, 16.8)), (TIT, 4300, .12, .6, (4.1, 6.0, 13.3, 21.2)),
            (SPARROW, 3700, .1, -.8, (3.2, 7.7, 11.9, 12.8, 19.4, 22.9)), (WARBLER, 2500, .12, .8, (3.0, 10.9, 18.5))):
        for at in times: tape.add(bird(song, hz * random.uniform(.98, 1.02)), at, level, side)
    for at in 14.6, 15.7:  # far away, two notes falling by a third
        tape.add(bird(CUCKOO[:1], 660), at, .16, .2).add(bird(CUCKOO[:1], 524), at + .36, .16, .2)
    return tape.save('SpringBirds', -33, 45)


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

