"""A cricket in the evening grass, seen from above, and what fences it in. A patch of grass is 96 wide."""
import math
from paper import *

PATCH = (-48, -48, 48, 48)
CLAY, NIGHT = '#b5623f', '#46506b'


def patches():
    """Of grass, free or with a rock."""
    p = Picture().paper(puff(0, 0, 46, 43, 11, .05, 4), '#8fae62', 3, 2).flat(puff(0, 0, 35, 32, 9, .06, 8), '#a0bd70')
    p.save('encircle/patch', view=PATCH)
    p = Picture()
    for x, y, a in ((-18, 14, -112), (-13, 14, -80), (16, -2, -102), (21, -2, -66)): p.paper(leaf(x, y, 20, 6, a), '#c3d88d', 1, .6)
    p.save('encircle/blades', view=PATCH)
    p = Picture().paper(puff(0, 0, 46, 43, 11, .05, 4), '#6e8a55', 3, 2)
    p.paper(puff(-4, 2, 33, 29, 6, .06, 2), '#a8a397', 6, 2.5).paper(puff(-8, -7, 20, 14, 5, .05, 5), '#cbc5b6', 2, 1.6)
    p.flat(puff(14, 17, 12, 8, 6, .1, 3), '#7f9c58').save('encircle/rock', view=PATCH)


def pots():
    """Small clay pots, put down upside down."""
    for i, tone in enumerate((CLAY, '#c98a4b', '#9c4a3c'), 1):
        p = Picture().paper(disc(0, 2, 38, 37), dark(tone, .12), 7, 2.5).paper(disc(-1, -1, 28, 27), tone, 3, 2)
        p.paper(disc(-2, -3, 16, 15), light(tone, .22), 2, 1.5).flat(disc(-2, -3, 5), dark(tone, .5))
        for a in range(0, 360, 45 if i != 2 else 30):
            x, y = 32.5 * math.cos(math.radians(a)), 2 + 31.5 * math.sin(math.radians(a))
            p.flat(disc(x, y, 2.6 if i != 3 else 3.4), light(tone, .45))
        p.save(f'encircle/pot-{i}', view=PATCH)


def cricket():
    """Looks up."""
    p, skin, back = Picture(), '#7a4a2c', '#5b3622'
    for s in (-1, 1):
        p.line([(s * 6, -30), (s * 16, -48), (s * 34, -56)], back, 2.5).line([(s * 10, -10), (s * 26, -20), (s * 30, -30)], back, 4)
        p.line([(s * 11, 2), (s * 28, 2), (s * 35, 10)], back, 4)
        p.line([(s * 26, -2), (s * 36, 22), (s * 30, 42)], back, 4).paper(leaf(s * 8, 16, 34, 14, -45 if s > 0 else -135), '#8d5a36', 2, 1)
        p.line([(s * 3, 34), (s * 8, 52)], back, 2.5)
    p.paper(disc(0, 14, 15, 27), skin, 5, 2).paper(disc(0, -22, 13.5, 12), back, 2, 1.5)
    p.paper(cut('0,-12! 14,-8 16,10 8,32 0,38! -3,12'), '#a06b3f', 2, 1.2).paper(cut('0,-12! -14,-8 -16,10 -8,32 0,38! 3,12'), '#b57d4c', 2, 1.2)
    p.line([(-8, 2), (-7, 18)], '#7a4a2c', 2).line([(8, 2), (7, 18)], '#7a4a2c', 2)
    for s in (-1, 1): p.flat(disc(s * 8.5, -26, 4.2), '#fff2cf').flat(disc(s * 8.8, -27, 2.2), '#2c2028')
    p.save('encircle/cricket', view=(-60, -60, 60, 60))


def jars():
    """His house, open and closed."""
    for name in ('jar-open', 'jar-closed'):
        p = Picture().paper(cut('-30,-26! -46,4 -38,40 0,48 38,40 46,4 30,-26!'), CLAY, 6, 2.5)
        p.paper(cut('-40,6 -36,20 0,26 36,20 40,6 0,14'), light(CLAY, .25), 1, 1)
        if name == 'jar-open': p.paper(disc(0, -27, 32, 11), dark(CLAY, .1), 2, 1.5).flat(disc(0, -26, 25, 7), '#3a2430')
        else:
            p.paper(disc(0, -27, 34, 12), '#d8433a', 4, 2).paper(disc(0, -32, 24, 7), '#e4694f', 2, 1.5).paper(disc(0, -38, 6), '#f6c75b', 2, 1)
        p.save(f'encircle/{name}', view=(-52, -56, 52, 56))


def away():
    """Gone: a few dots of a jump, and a note of his song."""
    p = Picture()
    for i, (x, y) in enumerate(((-90, 30), (-56, -6), (-14, -22), (30, -10))): p.flat(disc(x, y, 6 + i), '#7a4a2c', .35 + i * .15)
    p.add(drawn['encircle/cricket'], 82, 14).save('encircle/away')


def help():
    """The last pot closes the ring around him. The grass beside him stays free: he is caught all the same."""
    p = Picture()
    for side in (-1, 1):
        for r, c in ((-1, -1), (-1, 0), (-1, 1), (0, -1.5), (0, -.5), (0, .5), (0, 1.5), (1, -1), (1, 0), (1, 1)):
            p.add(drawn['encircle/patch'], side * 260 + c * 100, r * 90)
            if abs(c) == .5: continue
            if side > 0 or (r, c) != (1, 0): p.add(drawn[f'encircle/pot-{(int(c * 2) + r) % 3 + 1}'], side * 260 + c * 100, r * 90)
        p.add(drawn['encircle/blades'], side * 260 + 50, 0).add(drawn['encircle/cricket'], side * 260 - 50, 0, .9)
    p.save('encircle/help')


def make(): patches(), pots(), cricket(), jars(), away(), help()
