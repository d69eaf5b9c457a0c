"""Three balls of snow, which have feelings, and the place that was swept for them."""
import random
from paper import *

SNOW, SHADE, INK = '#f6f9fe', '#d7e0f0', '#4a4763'


def ball(r):
    p = Picture().paper(disc(0, 0, r, r * .95), SNOW, 5, 2.4).flat(disc(r * .1, r * .12, r * .82, r * .76), SHADE)
    p.flat(disc(-r * .05, -r * .06, r * .84, r * .78), SNOW)
    for x, y, a in ((-.5, -.4, -30), (-.16, -.62, -8)): p.flat(leaf(r * x, r * y, r * .34, r * .08, a), '#ffffff')
    return p


def offended(p, r):
    """Looks to the side, with puffed cheeks."""
    for side in (-1, 1):
        x = side * r * .34
        p.flat(disc(x, -r * .06, r * .12, r * .13), '#ffffff').flat(disc(x + r * .05, -r * .06, r * .065, r * .09), INK)
        p.flat(cut([(x - r * .17, -r * .3, 1), (x + r * .17, -r * .3, 1), (x + r * .16, -r * (.1 + side * .05), 1), (x - r * .16, -r * (.1 - side * .05), 1)]), SNOW)
        p.line([(x - r * .17, -r * (.13 - side * .07)), (x + r * .17, -r * (.13 + side * .07))], INK, max(3, r * .06))
        p.flat(disc(side * r * .56, r * .2, r * .18, r * .14), '#f4a9a0', .85)
    return p.line([(-r * .14, r * .34), (0, r * .26), (r * .14, r * .34)], INK, max(3, r * .055))


def content(p, r):
    for side in (-1, 1):
        x = side * r * .34
        p.line([(x - r * .13, -r * .04), (x, -r * .16), (x + r * .13, -r * .04)], INK, 3.4)
        p.flat(disc(side * r * .58, r * .16, r * .17, r * .12), '#f4a9a0', .8)
    return p.line([(-r * .24, r * .24), (0, r * .4), (r * .24, r * .24)], INK, 3.4)


def place():
    dice = random.Random(4)
    p = Picture().paper(cut('-218,10 -178,-44 -60,-66 84,-62 188,-38 222,8 150,52 10,68 -140,52'), SNOW, 4, 2.2)
    p.flat(cut('-186,8 -150,-30 -50,-46 76,-44 158,-24 188,8 126,38 8,48 -120,38'), '#c9b79e')
    for _ in range(34):  # the broom's way
        x, y = dice.uniform(-140, 120), dice.uniform(-28, 28)
        p.line([(x, y), (x + 14, y + 3), (x + dice.uniform(24, 40), y + 2)], dice.choice(('#b9a488', '#d8c8b2', '#ad977b')), 2.6, .8)
    p.save('snowman/swept')
    p = Picture().line([(0, 0), (5, -96), (8, -176)], '#a8714c', 7)
    for i in range(-4, 5): p.line([(1, -34), (i * 5, -8), (i * 8.5, 24)], dice.choice(('#c9a25c', '#b98d4a', '#d8b56c')), 5)
    p.line([(-12, -22), (0, -19), (13, -23)], '#c8503f', 5).save('snowman/broom')


def make():
    for name, r in (('big', 78), ('middle', 58), ('small', 42)): ball(r).save(f'snowman/{name}')
    # Stacked, each sinks a little into the one below; so they stand on their feet.
    for name, r, look in (('belly', 78, None), ('chest', 60, None), ('head', 44, content),
                          ('big-offended', 78, offended), ('middle-offended', 60, offended), ('small-offended', 44, offended)):
        p = Picture().add(look(ball(r), r) if look else ball(r), 0, -r * .88)
        p.save(f'snowman/{name}', joint=(0, 0))
    place()
