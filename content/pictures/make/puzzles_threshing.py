"""The rice harvest: ripe fields, bunches, and two threshers with flails on a mat."""
import random
from paper import *
from spring_people import INK, SKIN, arm, coat, face, hat, legs

STRAW, EAR, GREEN = '#e8c36a', '#f2cf62', '#a9b75a'


def ears(p, x, y, high, lean, dice, tone=EAR):
    """A stalk that bends under its grain."""
    top = x + lean, y - high
    p.line([(x, y), (x + lean * .25, y - high * .6), top], mix(GREEN, STRAW, dice.random()), 4)
    side = 1 if lean >= 0 else -1
    for k in range(5):
        p.paper(disc(top[0] + side * (4 + k * 6), top[1] + 2 + k * k * 1.7, 6.4, 5), light(tone, .3 * dice.random()), 1.5, 1.1)


def sheaf(p, high=104, wide=34, tone=STRAW, seed=3):
    """Stalks bound in the middle, ears up; its foot at (0, 0)."""
    dice = random.Random(seed)
    p.paper(cut([(-wide * .8, 0, 1), (-wide * .3, -high * .42), (-wide, -high * .82, 1), (0, -high * .9),
                 (wide, -high * .82, 1), (wide * .3, -high * .42), (wide * .8, 0, 1)]), tone, 4, 2)
    for t in (-.7, -.35, 0, .35, .7):
        p.line([(t * wide * .75, -4), (t * wide * .3, -high * .42), (t * wide, -high * .8)], dark(tone, .14), 2.2)
    for t in (-.95, -.6, -.2, .2, .6, .95):
        for k in range(4):
            p.paper(disc(t * (wide + k * 4), -high * .84 - k * 5 + abs(t) * k * 5, 6.4, 5.4),
                    light(EAR, .35 * dice.random()), 1.5, 1.1)
    p.paper(box(-wide * .36, -high * .5, wide * .72, 12, 5), '#c8503f', 2, 1.3)
    return p


def flail(p, x, y):
    """The long handle, and the club that swings from it."""
    p.line([(x - 18, y - 34), (x + 96, y + 36)], '#a97350', 8)
    p.line([(x + 96, y + 36), (x + 104, y + 40)], INK, 5)
    p.paper(box(0, -9, 92, 17, 7).turn(6).move(x + 102, y + 40), '#8f5f3f', 3, 2)


def thresher(name, tone, trousers, trim, head):
    coat(legs(Picture(), trousers), tone, trim).save(f'threshing/{name}-body')
    head(Picture()).save(f'threshing/{name}-head', joint=(0, -130))
    arm(tone, 24, -110, 34, 52, flail).save(f'threshing/{name}-flail', joint=(24, -110))


def make():
    dice = random.Random(8)
    p = Picture().paper(cut('-168,-6 -120,-44 0,-54 124,-42 168,-4 116,34 0,44 -124,34'), '#b98a4e', 4, 2.4)
    p.flat(cut('-146,-4 -104,-34 0,-42 108,-33 146,-3 100,24 0,33 -108,24'), '#cf9f5c')
    for y in (-24, -4, 16): p.line([(-104, y), (0, y + 4), (104, y)], '#b4854a', 3, .7)
    p.save('threshing/field')

    p = Picture()
    for x in (-30, -18, -8, 4, 14, 26): ears(p, x, 0, dice.uniform(84, 112), x * .5 + dice.uniform(-5, 5), dice)
    p.save('threshing/rice', foot=True)
    p = Picture()
    for x in range(-28, 30, 8): p.line([(x, 2), (x + dice.uniform(-3, 3), -dice.uniform(12, 22))], '#c9ab5c', 5)
    p.save('threshing/stubble', foot=True)
    sheaf(Picture()).save('threshing/bunch', foot=True)

    p = Picture().paper(cut('-452,-58! 452,-58! 500,70! -500,70!'), '#d8b277', 6, 3)
    for k in range(1, 12):
        t = k / 12
        p.line([(-452 + t * 904, -56), (-500 + t * 1000, 68)], '#c59a5f', 3, .8)
    for k in range(1, 5): p.line([(-452 - k * 10, -58 + k * 26), (452 + k * 10, -58 + k * 26)], '#e6c68e', 3, .8)
    for x in (-1, 1): p.line([(x * 448, -54), (x * 494, 66)], '#c8503f', 7)
    p.save('threshing/mat')

    p = Picture()
    for k in range(17):
        x = -92 + k * 11.5
        p.line([(x, 14 - abs(k - 8)), (x + 26, -4 + dice.uniform(-6, 6))], light(STRAW, .25 * dice.random()), 6)
    for _ in range(30): p.paper(disc(dice.uniform(-96, 108), dice.uniform(-10, 20), 5.5, 4.6), EAR, 1.2, 1)
    p.save('threshing/straw')

    p = Picture().paper(cut('-52,4! -34,-16 -6,-46 8,-46 36,-16 54,4! 0,14'), '#f0c657', 3, 2.2)
    p.flat(cut('4,8! 20,-6 10,-42 36,-14 52,4!'), dark('#f0c657', .1))
    for _ in range(26):
        y = dice.uniform(-30, 4)
        p.flat(disc(dice.uniform(-1, 1) * (y + 42) * .8, y, 3.4, 2.6), light('#f0c657', .55))
    p.save('threshing/grain', foot=True)

    def cloth(p):
        face(p, 0, -152, 30)
        p.paper(cut('-31,-158! -26,-182 0,-190 26,-182 31,-158! 0,-170'), '#4a3842', 3, 1.8)
        return p.paper(cut('-32,-164! 0,-176 32,-164! 31,-152! 0,-163 -31,-152!'), '#fff4e2', 2, 1.4)

    def bun(p):
        p.paper(disc(-4, -188, 15, 13), '#3f2f38', 3, 1.8).paper(disc(0, -158, 33, 32), '#3f2f38', 3, 2)
        face(p, 0, -150, 28)
        p.paper(cut('-29,-152! -26,-178 0,-184 26,-178 29,-152! 12,-170 -10,-168'), '#4a3842', 2, 1.6)
        return p.paper(disc(20, -178, 7), '#f29aa5', 2, 1.3)

    thresher('man', '#4f8fa6', '#3f5a70', '#fbe3b8', cloth)
    thresher('woman', '#e58a9b', '#6a5a80', '#fff1e0', bun)

    def sickle(p, x, y):
        p.line([(x, y + 6), (x - 12, y - 20)], '#a97350', 7)
        p.paper(cut('-10,-18! -40,-36 -44,-74 -18,-92! -30,-66 -24,-42 -4,-26!').move(x, y), '#b7c6ca', 3, 1.8)
    arm('#dd6b4d', -32, -112, 128, 52, sickle).save('threshing/arm-sickle', joint=(-32, -112))
