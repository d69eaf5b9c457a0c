"""Spring, Awakening of Insects: the White Tiger and his den, what he is given, and the nest where a hen is an egg is a hen."""
import math, random
from paper import *

INK, FUR, STRIPE, PINK = '#4a3034', '#f8f4ec', '#67707f', '#f2bfb4'
ROCK, MOSS, STRAW = '#bdb6a8', '#93bf62', '#e3b962'


def stripe(p, x, y, length, width, degrees, bend=.14):
    """Stripes are cut to a point, like everything that claws have made."""
    return p.flat(leaf(x, y, length, width, degrees, bend), STRIPE)


def paw(p, x, y, w=27, h=14):
    p.paper(disc(x, y, w, h), light(FUR, .4), 3, 1.8)
    for side in (-1, 1): p.line([(x + side * w * .3, y + 1), (x + side * w * .27, y + h * .7)], '#cfc6ba', 2.2)
    return p


def open_eyes(p, side):
    x = side * 24
    p.flat(disc(x, -6, 11, 11.5), INK).flat(disc(x, -5, 9.4, 9.8), '#f3b73f').flat(disc(x, -5, 4.6, 7.6), INK)
    p.flat(disc(x - 3, -9, 2.6), '#ffffff')


def closed_eyes(p, side): p.line([(side * 24 - 11, -6), (side * 24, 1), (side * 24 + 11, -6)], INK, 3.4)
def happy_eyes(p, side): p.line([(side * 24 - 11, -1), (side * 24, -10), (side * 24 + 11, -1)], INK, 3.6)


def one_eye(p, side): (open_eyes if side < 0 else closed_eyes)(p, side)


def tight_eyes(p, side):
    p.line([(side * 24 - side * 11, -10), (side * 24, -5), (side * 24 - side * 11, 0)], INK, 3.2)


def stern_eyes(p, side):
    open_eyes(p, side)
    p.flat(cut([(side * x, y, 1) for x, y in ((38, -21), (10, -21), (10, -5), (38, -13))]), FUR)
    p.line([(side * 38, -13), (side * 11, -5)], INK, 3.6)


def wide_eyes(p, side):
    p.flat(disc(side * 25, -7, 16, 17), INK).flat(disc(side * 25, -7, 13.6, 14.6), '#fff6d8')
    p.flat(disc(side * 25, -7, 4), INK)


def head(name, eyes, mouth='smile'):
    p = Picture()
    for side in (-1, 1):
        p.paper(disc(side * 40, -46, 19), FUR, 3, 2).flat(disc(side * 39, -44, 11), PINK)
        p.flat(cut([(side * 25, -62), (side * 42, -66), (side * 57, -55), (side * 44, -58)]), STRIPE)
    p.paper(cut('0,-56 36,-50 58,-22 62,2 78,16! 61,18 68,34! 50,34 30,46 0,50 -30,46 -50,34 -68,34! -61,18 -78,16! -62,2 '
                '-58,-22 -36,-50'), FUR, 5, 2.6)
    for y, w in ((-47, 13), (-37, 17), (-27, 12)): p.line([(-w, y - 1), (0, y + 2), (w, y - 1)], STRIPE, 5)
    p.line([(0, -47), (0, -25)], STRIPE, 5)
    for side in (-1, 1):
        for x, y, a, long in ((60, -14, 168, 24), (63, 3, 178, 25), (61, 20, 188, 20)):
            stripe(p, side * x, y, long, 7.5, a if side > 0 else 180 - a, 0)
        p.flat(disc(side * 38, 14, 9, 6), '#f6b9a8', .55)
        eyes(p, side)
    if mouth == 'yawn':
        p.paper(cut('-20,18 0,12 20,18 19,40 0,54 -19,40'), '#8e4a4c', 0, 1.4).flat(disc(0, 43, 12, 8), '#ec8f87')
        for side in (-1, 1): p.flat(cut([(side * 8, 17, 1), (side * 15, 18, 1), (side * 11, 28, 1)]), '#fffdf6')
    if mouth == 'full':
        for side in (-1, 1): p.paper(disc(side * 43, 24, 24, 20), light(FUR, .5), 2, 1.8).flat(disc(side * 47, 22, 11, 7), '#f6b9a8', .7)
    for side in (-1, 1): p.paper(disc(side * 12, 17, 15, 12), light(FUR, .7), 1.5, 1.6)
    p.paper(cut('-9,4 9,4 6,11 0,14 -6,11'), '#e58a80', 1, 1)
    lips = {'smile': [(-14, 25), (-8, 29), (0, 24), (8, 29), (14, 25)], 'pout': [(-15, 36), (-8, 30), (0, 29), (8, 30), (15, 36)],
            'full': [(-8, 27), (0, 24), (8, 27)]}
    if mouth in lips: p.line(lips[mouth], INK, 2.8)
    if mouth == 'oh': p.flat(disc(0, 31, 8, 9.5), INK).flat(disc(0, 32, 5.6, 7), '#8e4a4c')
    for side in (-1, 1):
        for y in (14, 20): p.line([(side * 20, y), (side * 46, y + (y - 18) * 1.3)], '#ffffff', 2, .9)
    return p.save(f'spring/tiger-{name}', joint=(0, 44))


def tiger():
    """He lies on his belly. Awake he sits up on his forelegs, with room for something between his paws."""
    p = Picture().paper(cut('-96,2! -112,-34 -70,-84 0,-102 78,-96 134,-66 150,-30 144,-6 124,2!'), FUR, 5, 2.6)
    p.flat(cut('-92,2! -60,-14 40,-18 120,-10 120,2!'), dark(FUR, .08))
    for x, y, a, long in ((-44, -92, 74, 46), (-14, -101, 80, 52), (18, -101, 86, 50), (48, -98, 94, 44)): stripe(p, x, y, long, 11, a)
    p.paper(disc(98, -42, 50, 43), FUR, 3, 2.2)
    for x, y, a, long in ((84, -82, 92, 36), (110, -82, 104, 36), (132, -70, 122, 32)): stripe(p, x, y, long, 10, a)
    paw(p, 66, -9, 36, 13), paw(p, -132, -10, 34, 13), paw(p, -78, -8, 34, 13)
    p.save('spring/tiger-lies', joint=(0, 0))

    p = Picture().paper(cut('-70,2! -84,-60 -40,-112 30,-120 106,-98 144,-60 152,-26 146,-6 126,2!'), FUR, 5, 2.6)
    p.flat(cut('-60,2! -20,-12 60,-16 120,-10 120,2!'), dark(FUR, .08))
    for x, y, a, long in ((-4, -117, 78, 50), (28, -119, 86, 52), (58, -114, 94, 46)): stripe(p, x, y, long, 11, a)
    p.paper(disc(100, -44, 50, 45), FUR, 3, 2.2)
    for x, y, a, long in ((86, -86, 92, 36), (112, -86, 104, 36), (134, -72, 122, 32)): stripe(p, x, y, long, 10, a)
    paw(p, 64, -9, 36, 13)
    p.paper(cut('-116,2! -120,-40 -112,-110 -84,-148 -40,-148 -12,-108 -4,-40 -8,2!'), light(FUR, .3), 4, 2.4)
    p.flat(cut('-84,-120! -62,-34! -40,-120! -48,-60 -62,-22! -76,-60'), dark(FUR, .05))
    for side in (-1, 1):
        for y, long in ((-96, 28), (-74, 30), (-52, 26)):
            stripe(p, -62 + side * 51, y, long, 9, 172 if side > 0 else 8, 0)
    p.line([(-62, -44), (-62, -6)], dark(FUR, .16), 3)
    paw(p, -102, -9, 31, 15), paw(p, -22, -9, 31, 15)
    p.save('spring/tiger-sits', joint=(0, 0))

    p = Picture().paper(cut('-6,8! 2,-12 40,-18 66,-44 62,-80 80,-98 97,-84 98,-44 72,-4 30,14'), FUR, 3, 2)
    for x, y, a, long in ((28, -17, 78, 26), (56, -31, 50, 27), (66, -56, 12, 28)): stripe(p, x, y, long, 9, a)
    p.flat(cut('62,-78 80,-98 97,-84 96,-66 80,-74'), STRIPE).save('spring/tiger-tail', joint=(4, 2))

    head('sleeps', closed_eyes), head('looks', open_eyes), head('purrs', happy_eyes), head('yawns', tight_eyes, 'yawn')
    head('squints', one_eye), head('starts', wide_eyes, 'oh'), head('pouts', closed_eyes, 'pout'), head('sulks', stern_eyes, 'pout'), head('munches', happy_eyes, 'full')
    p = Picture().flat(disc(0, 0, 25), '#8fc7d8', .75).flat(disc(0, 0, 22.5), '#dff4f7', .8)
    p.flat(disc(-8, -9, 6, 4.5), '#ffffff').flat(disc(9, 10, 3), '#ffffff', .8).save('spring/tiger-nose-bubble', joint=(20, -13))


def blossom(p, x, y, r, petals, tone, heart, width=.8):
    for i in range(petals): p.paper(leaf(x, y, r, r * width, 360 / petals * i - 90, 0), tone, 1.5, 1.4)
    return p.paper(disc(x, y, r * .27), heart, 1, 1)


def rose(p, x, y, r):
    for part, tone in ((1, '#e0607e'), (.74, '#ee8299'), (.48, '#f6a9b8'), (.24, '#fbd0d8')):
        p.paper(puff(x, y, r * part, r * part * .94, 5 if part > .5 else 4, .16, int(part * 40)), tone, 1.5, 1.4)
    return p


def wreath():
    p = Picture()
    for i in range(15):
        a = math.radians(-164 + i * 10.6)
        x, y = 50 * math.cos(a), 6 + 44 * math.sin(a)
        p.paper(leaf(x, y, 21, 11, math.degrees(a) + (62 if i % 2 else 118)), '#7fb552' if i % 3 else '#9ccc62', 1.5, 1.3)
    p.save('spring/tiger-wreath', joint=(0, 0))
    blossom(Picture(), 0, 0, 21, 5, '#f9bccb', '#d9506a').save('spring/tiger-wreath-peach', joint=(0, 0))
    blossom(Picture(), 0, 0, 22, 5, '#f9c63a', '#d98a2a', .92).save('spring/tiger-wreath-kerria', joint=(0, 0))
    rose(Picture(), 0, 0, 19).save('spring/tiger-wreath-rose', joint=(0, 0))


def den():
    """Boulders lean on each other, and grass has grown over them. Inside it gets dark sheet by sheet."""
    dice = random.Random(11)
    p = Picture()
    for x, y, a in ((-196, -150, -118), (150, -226, -74), (196, -160, -60)):
        for k in range(4): p.paper(leaf(x + k * 7, y, 54, 10, a + k * 11), '#86ad5a', 2, 1.4)
    p.paper(cut('-262,6! -268,-70 -226,-150 -150,-172 -96,-120 -100,6!'), dark(ROCK, .06), 5, 2.8)
    p.paper(cut('92,6! 84,-130 150,-196 224,-172 268,-92 266,6!'), dark(ROCK, .1), 5, 2.8)
    p.paper(cut('-206,-104 -170,-206 -60,-262 70,-264 176,-214 212,-112 150,-108 0,-130 -140,-108'), ROCK, 6, 3)
    p.flat(cut('-170,-178 -80,-232 60,-236 100,-222 -20,-216 -120,-176'), light(ROCK, .35))
    for k, tone in enumerate(('#8d8078', '#6b5b5e', '#54454d', '#43363f')):
        s = 1 - k * .13
        p.paper(cut([(-148 * s + k * 5, 6, 1), (-152 * s + k * 5, -84 * s), (-84 * s, -158 * s), (10, -172 * s), (98 * s, -154 * s),
                     (150 * s, -78 * s), (148 * s, 6, 1)]), tone, 0 if k else 3, 2 if k < 2 else 0)
    p.paper(cut('-190,6! -214,-44 -178,-84 -140,-62 -124,6!'), light(ROCK, .12), 4, 2.4)
    p.paper(cut('136,6! 146,-52 190,-74 226,-36 228,6!'), light(ROCK, .06), 4, 2.4)
    p.paper(cut('-222,-140 -186,-212 -90,-276 40,-288 160,-246 222,-148 196,-170 172,-204! 146,-198 118,-230! 66,-222 26,-246! '
                '-16,-226 -54,-246! -90,-212 -120,-220! -150,-178 -176,-182! -196,-146'), MOSS, 4, 2.4)
    p.flat(cut('-150,-214 -80,-258 40,-272 110,-248 20,-250 -80,-236'), light(MOSS, .3))
    for x, y in ((-120, -236), (-20, -268), (84, -256), (150, -226)):
        for a in (-112, -90, -70): p.paper(leaf(x, y, dice.uniform(22, 34), 8, a), '#a9d273', 1.5, 1.2)
    for x, long in ((-128, 62), (-112, 40), (118, 54)):
        top = -178 if x < 0 else -190
        p.line([(x, top), (x + 5, top + long * .5), (x - 2, top + long)], '#6f9f4a', 3)
        for k in range(4): p.paper(leaf(x + 2, top + long * (k + 1) / 4.4, 15, 9, 150 if k % 2 else 30), '#8fc062', 1.2, 1)
    for x, r in ((-232, 26), (-176, 17), (206, 22), (244, 18)): p.paper(puff(x, -1, r, r * .5, 7, .12, r), '#9cc466', 2, 1.4)
    p.save('spring/den', foot=True)
    p = Picture()
    for s, shade in ((1, .3), (.8, .4), (.58, .5)):
        p.flat(cut([(-140 * s, 4, 1), (-144 * s, -80 * s), (-80 * s, -150 * s), (6, -163 * s), (92 * s, -146 * s), (142 * s, -74 * s),
                    (140 * s, 4, 1)]), ('#f2a24c', '#f8c065', '#fde0a0')[int(s < .9) + int(s < .7)], shade)
    p.save('spring/den-glow', foot=True)
    Picture().paper(leaf(-15, 0, 32, 15, 0), '#cf8a4a', 1.5, 1.2).line([(-18, 1), (0, 1), (12, 0)], '#a8683a', 2).save('spring/dry-leaf')
    Picture().paper(leaf(-13, 0, 27, 14, 0), '#e0b25a', 1.5, 1.2).line([(-16, 1), (0, 1), (10, 0)], '#b98a3e', 2).save('spring/dry-leaf-gold')


def meals():
    """What is left of them lies beside him for good."""
    p = Picture().paper(cut('-9,-26 9,-26 5,-8 7,10 20,24 0,32 -20,24 -7,10 -5,-8'), '#f6e7b0', 2.5, 1.8)
    p.line([(0, -26), (4, -38), (13, -44)], '#8a5a40', 4.5)
    for x, y in ((-3, 2), (4, 6)): p.flat(leaf(x, y, 9, 5, 80, 0), '#8a5a40')
    p.save('spring/pear-core', foot=False)
    p = Picture().line([(-26, 10), (24, -10)], '#f7efdc', 9)
    for x, y in ((-31, 5), (-25, 17), (29, -4), (23, -17)): p.paper(disc(x, y, 8), '#fbf5e6', 2, 1.4)
    p.line([(-24, 8), (22, -11)], '#fffdf6', 4).save('spring/clean-bone')


def hay_tuft():
    """Two handfuls that cover something; each falls to its side."""
    for side, name in ((-1, 'left'), (1, 'right')):
        dice, p = random.Random(7 + side), Picture()
        p.paper(cut([(-side * 8, 8, 1), (-side * 12, -30), (side * 6, -58, 1), (side * 34, -48), (side * 50, -16), (side * 48, 10, 1)]),
                '#ecc673', 3, 2)
        for k in range(12):
            x = side * dice.uniform(-4, 40)
            p.line([(x, 6), (x + side * dice.uniform(2, 12), -dice.uniform(22, 46))], dice.choice(('#f7dc98', '#cf9f48', '#d9ab56')), 2.6)
        p.save(f'spring/hay-tuft-{name}', joint=(side * 30, 8))


def shrubs():
    """Kerria bows over the water, and a rose leans on the fence."""
    dice, p = random.Random(4), Picture()
    for x, high, lean in ((-20, 92, -64), (-8, 118, -30), (4, 126, 14), (16, 104, 52), (24, 76, 78)):
        p.line([(x, 4), (x + lean * .3, -high * .66), (x + lean, -high)], '#6fa14e', 4)
        for k in range(1, 6):
            t = k / 5.4
            px, py = x + lean * t * t, -high * (1 - (1 - t) ** 1.5)
            p.paper(leaf(px, py, 25, 12, dice.choice((-160, -30, 15, 165)) + dice.uniform(-12, 12)), '#8fc062' if k % 2 else '#7db055', 1.5, 1.3)
        for k in (2, 4, 5):
            t = k / 5
            blossom(p, x + lean * t * t + dice.uniform(-5, 5), -high * (1 - (1 - t) ** 1.5), dice.uniform(10, 14), 5, '#f9cf50', '#d98a2a', .9)
    p.save('spring/kerria', foot=True)
    p = Picture()
    for way in ([(0, 4), (-14, -40), (4, -78), (-10, -108)], [(4, 4), (26, -34), (22, -70), (44, -92)], [(-2, 4), (-34, -26), (-50, -62)]):
        p.line(way, '#5d8f4a', 4.5)
    for x, y in ((-14, -36), (0, -70), (-8, -100), (24, -36), (24, -68), (42, -90), (-30, -24), (-48, -56), (10, -20), (-18, -58)):
        for k in range(2): p.paper(leaf(x, y, 24, 13, dice.uniform(-180, 30)), '#7db055' if k else '#94c264', 1.5, 1.3)
    for x, y, r in ((-16, -88, 12), (40, -64, 11), (-44, -44, 12), (12, -44, 10)): rose(p, x, y, r)
    p.save('spring/rose-bush', foot=True)


def nest():
    """The back of the nest, its rim, and what happens in between."""
    dice = random.Random(9)

    def straws(p, outline, count, spread, high):
        p.paper(cut(outline), STRAW, 3.5, 2)
        for _ in range(count):
            x, y = dice.uniform(-spread, spread), dice.uniform(*high)
            p.line([(x, y), (x + dice.uniform(14, 26), y + dice.uniform(-8, 8))], dice.choice(('#f6dd9c', '#c6953f', '#d4a64e')), 3)
        return p

    straws(Picture(), '-72,-8 -62,-30 0,-38 62,-30 72,-8 0,4', 16, 50, (-30, -10)).flat(disc(0, -12, 50, 11), '#a97c3a').save(
        'spring/hens-nest-back', joint=(0, 0))
    straws(Picture(), '-78,-16! -44,-4 0,0 44,-4 78,-16! 70,14 34,28 -34,28 -70,14', 30, 58, (0, 20)).save('spring/hens-nest-rim', joint=(0, 0))

    def egg(tone, spots=None):
        p = Picture().paper(cut('0,-44 17,-28 22,-8 12,6 -12,6 -22,-8 -17,-28'), tone, 2.5, 2).flat(disc(-7, -22, 5, 8), light(tone, .7), .8)
        for x, y in spots or (): p.flat(disc(x, y, 2.2), dark(tone, .2))
        return p

    egg('#fbf1df').save('spring/egg', joint=(0, 4))
    brown = egg('#e8b98c', ((6, -30), (10, -14), (-4, -4), (1, -18), (-12, -10)))
    brown.save('spring/egg-brown', joint=(0, 4))
    Picture().add(brown).line([(-19, -22), (-10, -16), (-5, -25), (3, -16), (9, -25), (19, -18)], INK, 2.4).save('spring/egg-cracks', joint=(0, 4))
    p = Picture().paper(cut('-21,-14! -12,-6! -5,-15! 3,-6! 10,-15! 21,-12! 20,-2 12,7 -12,7 -20,-2'), '#e8b98c', 2, 1.6)
    p.save('spring/egg-shell', joint=(0, 4))


def hiding():
    """What the warm days have put before chicken and beetles, and who sits on a stem."""
    p = Picture().paper(box(-39, -33, 39, 66, 2), '#c98f5e', 3, 1.6)
    for y in range(-26, 28, 9): p.paper(box(-34, y, 29, 6, 1.5), '#dcaa78', 1.5, 1.2)
    p.save('spring/shutter', joint=(-39, 0))
    p = Picture().paper(cut('-96,6! -70,-40 -6,-62 64,-48 104,-2! 70,16 0,24 -60,20'), '#7fb552', 4, 2.4)
    p.line([(-90, 5), (0, -10), (96, -2)], '#b9d98a', 4.5)
    for x in (-50, -14, 22, 56): p.line([(x, -4 - x * .03), (x + 20, -34 + abs(x) * .2)], '#a2cc70', 2.6).line([(x, -4), (x + 18, 13)], '#a2cc70', 2.6)
    p.save('spring/large-leaf', joint=(-90, 6))
    for side, name in ((-1, 'left'), (1, 'right')):
        dice, p = random.Random(20 + side), Picture()
        p.paper(cut([(-side * 16, 6, 1), (-side * 10, -34), (side * 16, -42), (side * 46, -18), (side * 62, 6, 1)]), '#b9783f', 3, 1.8)
        for k in range(17):
            x = side * dice.uniform(-8, 46)
            p.paper(leaf(x, -dice.uniform(-2, 38 - abs(x) * .5), 30, 15, dice.uniform(-160, 20)), dice.choice(('#cf8a4a', '#e0b25a', '#c2703c', '#d99a52')), 1.6, 1.2)
        p.save(f'spring/leaf-heap-{name}', joint=(0, 0))
    Picture().line([(-11, -12, 1), (11, -12, 1), (-11, 12, 1), (11, 12, 1)], '#6f6a86', 9).line([(-11, -12, 1), (11, -12, 1), (-11, 12, 1), (11, 12, 1)], '#fffaf0', 5).save('spring/snore')
    p = Picture().paper(cut('-34,0! -30,-9 10,-12 30,-16 38,-30 48,-28 46,-10 34,0!'), '#d9bd8f', 2, 1.5)
    for x in (40, 48): p.line([(x, -26), (x + 4, -38)], '#d9bd8f', 2.6).flat(disc(x + 4, -39, 2.4), INK)
    p.paper(disc(0, -24, 23, 21), '#c2703c', 3, 2)
    for r in (15, 8): p.line([(-r, -24), (0, -24 - r), (r, -24), (0, -24 + r), (-r * .6, -18)], '#e8b184', 3)
    p.save('spring/snail', foot=True)


def tips():
    """His wishes, for the bubble."""
    Picture().add(drawn['items/Pear'], 0, -2, 1.02).save('tips/S_NeedPear')
    p = Picture().paper(cut('-34,-50 10,-56 44,-30 50,4 62,36 44,52 12,42 -30,32 -54,-8'), '#c9703f', 4, 2.4)
    p.flat(cut('-24,-34 18,-38 30,-22 -10,-10 -34,-8'), light('#c9703f', .3)).line([(50, 42), (70, 60)], '#f7efdc', 13)
    for x, y in ((66, 70), (78, 58)): p.paper(disc(x, y, 10), '#fbf5e6', 2, 1.5)
    for x, y in ((-40, -62), (-14, -72), (12, -68)): p.line([(x, y), (x + 6, y - 9), (x, y - 18)], '#d8c4ac', 4)
    p.save('tips/S_needMeat')
    Picture().add(drawn['items/Chicken'], 0, 0, .98).save('tips/sp_chicken')
    p = Picture()
    for name, x, y, size in (('S_PeachFlower', -46, -20, .7), ('S_GloveFlower', 50, -18, .72), ('S_Rose', 0, 14, .8)): p.add(drawn[f'items/{name}'], x, y, size)
    p.save('tips/sp_flower')


def make(): tiger(), wreath(), den(), meals(), hay_tuft(), shrubs(), nest(), hiding(), tips()
