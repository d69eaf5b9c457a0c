"""Marmots that steal millet, and the burrows in which they live."""
import math, random
from paper import *
from spring_people import INK

FUR, BELLY, EARTH = '#b9793f', '#f2d3a0', '#a9703f'


def millet(p, x, y, angle, long=54):
    """A drooping ear."""
    dice = random.Random(long)
    stalk = Picture().line([(0, 0), (-2, -long * .5), (6, -long)], '#9aa552', 4)
    for k in range(9):
        t = k / 8
        for side in (-1, 1):
            stalk.paper(disc(6 + t * 13 + side * (9 - abs(t - .4) * 8), -long - 16 + t * 40, 6, 5.4),
                        light('#e9a93c', .4 * dice.random()), 1.2, 1)
    for shape, style, width, open in stalk.parts: p.parts.append((shape.turn(angle).move(x, y), style, width, open))


def body(p):
    for side in (-1, 1): p.paper(disc(side * 27, -139, 11, 12), dark(FUR, .12), 2, 1.5)
    p.paper(cut('-44,8! -50,-40 -38,-84 -42,-116 -26,-146 0,-152 26,-146 42,-116 38,-84 50,-40 44,8!'), FUR, 5, 2.4)
    p.flat(cut('-26,8! -32,-36 -20,-76 0,-84 20,-76 32,-36 26,8!'), BELLY)
    p.flat(cut('-22,-100 0,-118 22,-100 14,-88 0,-84 -14,-88'), BELLY)
    for x in (-17, 17): p.flat(disc(x, -121, 5, 6.2), INK).flat(disc(x - 1.6, -123.4, 1.7), '#ffffff')
    for x in (-29, 29): p.flat(disc(x, -106, 8, 5.4), '#f08f72', .7)
    p.flat(disc(0, -107, 6, 4.4), INK).line([(-7, -98), (0, -101), (7, -98)], INK, 2.4)
    return p.flat(box(-5.5, -98, 11, 9, 2), '#fffaf0')


def paw(p, x, y, angle): return p.paper(leaf(0, 0, 42, 19, angle, .08).move(x, y), dark(FUR, .1), 3, 1.6)


def make():
    p = body(Picture())
    millet(p, 8, -44, 14, 58)
    paw(paw(p, -36, -74, 28), 38, -74, 150).save('marmots/marmot', foot=True)
    paw(paw(body(Picture()), -36, -72, 78), 44, -86, -106).save('marmots/salute', foot=True)
    p = Picture()
    millet(p, 0, 26, 20, 50)
    p.save('marmots/ear', joint=(0, 0))

    Picture().paper(disc(0, 0, 92, 27), dark(EARTH, .16), 3, 2).flat(disc(0, 3, 74, 19), '#4a2f2c').save('marmots/hole', joint=(0, 0))
    p = Picture().paper(cut('-152,44 -134,-18 -92,-112! -60,-94 0,-88 60,-94 92,-112! 134,-18 152,44! 0,66'), EARTH, 6, 2.8)
    p.flat(cut('40,56! 90,0 88,-104 132,-16 150,44!'), dark(EARTH, .1))
    dice = random.Random(2)
    for _ in range(13):
        p.paper(disc(dice.uniform(-106, 110), dice.uniform(-56, 40), dice.uniform(5, 11), 6), light(EARTH, .3), 2, 1.2)
    for x, a in ((-128, -100), (-118, -72), (-140, -122), (126, -80), (138, -60), (118, -108)):
        p.paper(leaf(x, 50, 48, 13, a), '#c9a04a', 2, 1.3)
    p.save('marmots/mound', joint=(0, 0))

    p, dice = Picture(), random.Random(11)
    for k in range(7):
        x, high = -60 + k * 20, dice.uniform(120, 190)
        lean = dice.uniform(-14, 14)
        p.line([(x, 4), (x + lean * .4, -high * .6), (x + lean, -high)], '#b59a48', 5)
        p.paper(leaf(x + lean * .3, -high * .45, 66, 15, dice.choice((-38, -142))), '#b7a94f', 2, 1.3)
        millet(p, x + lean, -high + 34, lean, 40 + k)
    p.save('marmots/millet', foot=True)

    p = Picture().line([(-64, 4), (-52, -150)], '#8a4f42', 11).line([(64, 4), (52, -150)], '#8a4f42', 11)
    p.line([(-70, -146), (70, -146)], '#8a4f42', 12)
    p.line([(-26, -144), (-22, -110)], '#c8503f', 4).line([(26, -144), (22, -110)], '#c8503f', 4)
    p.paper(disc(0, -78, 42), '#c9973c', 4, 2.4).paper(disc(0, -78, 31), '#e0b254', 1, 1.6)
    p.flat(disc(0, -78, 12), '#f3d58a').save('marmots/gong', foot=True)

    # What was won back hangs here, and a moon that grows full tells the time.
    p = Picture()
    for x in (-104, 104): p.line([(x, 4), (x * .97, -128)], '#8a4f42', 9)
    p.line([(-116, -118), (116, -118)], '#8a4f42', 10)
    for k in range(5):
        x = -80 + k * 40
        p.line([(x, -116), (x, -104)], '#5d3a34', 3.5).flat(disc(x + 5, -76, 13, 24), '#a9703f', .28)
    p.save('marmots/rack', foot=True)
    Picture().flat(disc(0, 0, 50), '#fff6d8', .35).line([(49 * math.cos(a / 8 * math.pi), 49 * math.sin(a / 8 * math.pi)) for a in range(17)], '#fff6d8', 3.5, .9).save('marmots/moon-place')
    p = Picture().paper(disc(0, 0, 48), '#fbe6a0', 2, 2).flat(disc(-5, -5, 39), '#fff3c4')
    p.flat(disc(7, 12, 15, 12), '#eccb78').flat(disc(-9, 1, 9), '#eccb78')  # the hare in it
    p.flat(leaf(-10, -4, 25, 8, -74), '#eccb78').flat(leaf(-6, -4, 24, 8, -50), '#eccb78').save('marmots/moon')
    p = Picture().paper(disc(0, 0, 62), '#ffe9a8', 5, 2.4).flat(disc(0, 0, 52), '#fff6d8')
    p.add(body(Picture()), 0, 46, .56).save('marmots/last', joint=(0, 0))
