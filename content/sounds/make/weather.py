"""Rain, and what comes with it."""
from tones import *


def thunder():
    """It cracks close by, then rolls away over the hills."""
    tape = Tape(6.5)
    crack = shape(noise(.5, 1900, .6), lambda t: math.exp(-t * 9) * (.5 + .5 * abs(math.sin(t * 83))))
    tape.add(fade(crack, .002, .1), 0, .55, -.2)
    for at, hz, level, side, length in ((0, 95, 1, 0, 2.6), (.35, 62, .9, .5, 3.2), (.9, 120, .55, -.6, 1.8),
                                        (1.5, 70, .7, .3, 2.8), (2.3, 52, .6, -.3, 3.4), (3.1, 84, .35, .6, 2.6)):
        roll = shape(noise(length, hz, 1.3), lambda t: math.sin(math.pi * min(t / length, 1)) ** .6 * math.exp(-t * 1.1)
                     * (.7 + .3 * math.sin(t * 17 + hz)))
        tape.add(fade(roll, .03, .6), at, level, side)
    return tape.save('Thunder', -19, 55)


def rain():
    """A loop: a soft curtain, and drops that fall near by."""
    tape = Tape(12, loops=True)
    for hz, level, side, turns in ((3400, .42, -.5, 3), (5200, .26, .5, 5), (1500, .3, 0, 2)):
        curtain = noise(12, hz, .7, loops=True)
        tape.add(shape(curtain, lambda t: 1 + .14 * math.sin(math.tau * turns * t / 12 + hz)), 0, level, side)
    for _ in range(260):
        tape.add(drop(random.uniform(900, 2600), random.uniform(1.1, 1.5), random.uniform(.02, .05)),
                 random.uniform(0, 12), random.uniform(.04, .22), random.uniform(-.9, .9))
    return tape.save('Rain', -30, 20)
