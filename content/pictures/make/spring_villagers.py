"""Spring: neighbours with a name of their own, as paper puppets. All parts of one puppet are drawn around the same feet."""
import math
from paper import *
from spring_people import INK, SKIN, STRAW, arm, coat, face, hat, legs
from spring_neighbours import HAIR, back_hair, whiskers

LEAF, BEAN = '#6f9f5a', '#e0a33e'


def arms(name, tone, left=112, right=66, top=-112, wide=32, length=52, held=None, holding=None):
    """Both hang from the shoulders; `held` is drawn in the right hand, `holding` in the left."""
    arm(tone, -wide, top, left, length, holding).save(f'spring/{name}-arm-left', joint=(-wide, top))
    arm(tone, wide, top, right, length, held).save(f'spring/{name}-arm', joint=(wide, top))


BEAN_JOINTS = {'arm-left': (-17, -86), 'body': (0, -40), 'arm': (17, -86), 'head': (0, -96)}


def bean(tone):
    """The parts of one of two brothers, who like to look like each other."""
    body = legs(Picture(), '#5d7590', 30, 12, '#8a5a44')
    body.paper(cut('-32,-26! -28,-66 -16,-98 16,-98 28,-66 32,-26! 0,-20'), tone, 4, 2.2)
    body.flat(cut('6,-22! 8,-66 14,-96 27,-64 31,-27!'), dark(tone, .12)).line([(-11, -96), (0, -82), (11, -96)], '#fff4e2', 5)
    body.line([(-26, -46), (0, -42), (26, -46)], '#c8503f', 6)

    def head(mouth=None):
        p = Picture().paper(disc(0, -124, 32, 31), '#3f2f38', 3, 2)
        face(p, 0, -118, 28)
        if mouth: mouth(p)
        p.paper(cut('-30,-120! -29,-146 0,-158 29,-146 30,-120! 14,-138 0,-134 -14,-138'), '#4a3842', 2, 1.6)
        p.paper(disc(0, -162, 10), '#4a3842', 2, 1.4)
        return p.line([(-9, -153), (0, -150), (9, -153)], '#e0523f', 5)

    def stares(p):
        for side in (-1, 1): p.flat(disc(side * 10, -119, 6.4, 7.4), '#fffaf2').flat(disc(side * 10, -118, 3.4, 4.4), INK)
        p.flat(disc(0, -106, 9, 6), SKIN).paper(disc(0, -103, 7, 9), '#a5423b', 0, 1).flat(disc(0, -99, 4.6, 3.4), '#e88a7c')

    return {'arm-left': arm(tone, -17, -86, 118, 40), 'body': body, 'arm': arm(tone, 17, -86, 62, 40), 'head': head(), 'stares': head(stares)}


def whole(parts, head='head'):
    """A puppet as one picture, for a window."""
    p = Picture()
    for part in ('arm-left', 'body', 'arm', head): p.add(parts[part])
    return p


def orchardist():
    p = coat(legs(Picture(), '#5a6b5e'), LEAF, '#fbe3b8')
    p.paper(cut('-22,-76! 22,-76! 26,-34! 0,-30 -26,-34!'), '#c99a5c', 3, 1.8)
    for x in (-12, 2, 14): p.line([(x, -76), (x + 2, -96)], '#8a5a34', 4).paper(leaf(x + 2, -94, 22, 11, -60), '#a8d06c', 2, 1.2).paper(leaf(x + 1, -88, 20, 10, -130), '#8fc05a', 2, 1.2)
    p.save('spring/orchardist-body', joint=(0, -40))
    p = back_hair(Picture(), '#6b4433', 33)
    for side in (-1, 1): p.paper(disc(side * 33, -132, 9, 14), '#6b4433', 2, 1.4)
    hat(face(p, 0, -150, 30), 0, -170, 60, '#f0cf8e').save('spring/orchardist-head', joint=(0, -128))
    def spade(p, x, y):
        p.line([(x + 4, y - 78), (x - 2, y + 44)], '#a97350', 7)
        p.paper(cut('-13,0! 13,0! 12,24 0,36! -12,24').move(x - 2, y + 40), '#9fb0b5', 3, 2)
    arms('orchardist', LEAF, 112, 58, held=spade)


def gardener():
    p = coat(legs(Picture(), '#54688a'), '#4f9a94', '#ffe2a6')
    p.paper(cut('-24,-112! 24,-112! 30,-30! 0,-25 -30,-30!'), '#c6d3a4', 3, 1.8).line([(-24, -110), (-15, -130)], '#c6d3a4', 5).line([(24, -110), (15, -130)], '#c6d3a4', 5)
    p.paper(box(-16, -72, 32, 22, 4), '#aebd88', 2, 1.4)
    for x, tone in ((-8, '#f08f72'), (1, '#f7cf6a'), (9, '#f29aa5')): p.line([(x, -70), (x, -80)], '#5d8a44', 2.6).paper(disc(x, -83, 5), tone, 1.4, 1)
    p.save('spring/gardener-body', joint=(0, -40))
    p = whiskers(face(back_hair(Picture(), '#8a6a58', 32), 0, -150, 30), '#8a6a58')
    p.paper(cut('-33,-163! -30,-188 0,-197 30,-188 33,-163!'), '#6f9f5a', 3.5, 2)
    p.paper(cut('-50,-160! 0,-176 50,-160! 26,-152 0,-158 -26,-152'), dark('#6f9f5a', .12), 3, 1.5)
    p.paper(disc(-22, -180, 8), '#f29aa5', 2, 1.2).flat(disc(-22, -180, 3), '#f7cf6a').save('spring/gardener-head', joint=(0, -128))
    arms('gardener', '#4f9a94', 118, 62)


def tea_farmer():
    p = coat(legs(Picture(), '#7b5a78', 46, 15, '#d9604f'), '#5f8fb0', '#fff4e2')
    p.paper(cut('-30,-72! 30,-72! 23,-30 0,-26 -23,-30'), '#c99a5c', 4, 2)
    for y in (-60, -48, -37): p.line([(-27 + (y + 60) * .2, y), (27 - (y + 60) * .2, y)], '#a97c45', 2.6)
    for x in range(-24, 25, 8): p.paper(leaf(x, -70, 19, 9, -90 + x), '#8fc05a' if x % 16 else '#b4d873', 2, 1.1)
    p.line([(-28, -72), (-14, -130)], '#a97c45', 4).line([(28, -72), (14, -130)], '#a97c45', 4).save('spring/tea-farmer-body', joint=(0, -40))
    p = Picture().paper(cut('-30,-140! -38,-150 -34,-180 0,-194 34,-180 38,-150 30,-140! 40,-120! 22,-126! 0,-132'), '#e8a7a0', 3, 2)
    face(p, 0, -150, 29).paper(cut('-31,-152! -32,-176 0,-191 32,-176 31,-152! 16,-170 0,-173 -16,-170'), '#f0bdb4', 2.5, 1.6)
    for x, y in ((-20, -175), (0, -182), (20, -175)): p.flat(disc(x, y, 3.2), '#c8503f')
    p.save('spring/tea-farmer-head', joint=(0, -128))
    arms('tea-farmer', '#5f8fb0', 104, 76)


def tea_merchant():
    p = legs(Picture(), '#4f4c58', 20)
    p.paper(cut('-44,-12! -40,-76 -22,-132 22,-132 40,-76 44,-12! 0,-5'), '#a5563f', 4, 2.2)
    p.flat(cut('5,-7! 10,-122 20,-128 39,-76 42,-13!'), dark('#a5563f', .13))
    p.line([(-15, -129), (4, -104), (15, -129)], '#f6c35c', 6).line([(4, -104), (6, -8)], '#f6c35c', 4)
    p.paper(cut('-40,-66! 0,-60 40,-66! 40,-50! 0,-44 -40,-50!'), '#f6c35c', 3, 1.6).save('spring/tea-merchant-body', joint=(0, -40))
    p = face(back_hair(Picture(), HAIR, 33), 0, -150, 31)
    for side in (-1, 1): p.line([(side * 3, -141), (side * 14, -137), (side * 21, -142)], HAIR, 4)
    p.paper(cut('-5,-126! 0,-130 5,-126! 0,-106!'), HAIR, 1.5, 1)
    p.paper(cut('-29,-168! -25,-202! 25,-202! 29,-168! 0,-174'), '#3f4a5c', 3.5, 2).paper(box(-33, -175, 66, 11, 4), '#54617a', 2, 1.5)
    p.paper(disc(0, -188, 6), '#f6c35c', 1.5, 1).save('spring/tea-merchant-head', joint=(0, -128))
    def abacus(p, x, y):
        p.paper(box(x - 20, y - 14, 46, 30, 4), '#8a5a34', 3, 1.6)
        for k in range(4): p.line([(x - 12 + k * 10, y - 9), (x - 12 + k * 10, y + 11)], '#e9c88a', 2).flat(disc(x - 12 + k * 10, y + (k % 2) * 6 - 3, 4), '#f6c35c')
    arms('tea-merchant', '#a5563f', 112, 40, held=abacus)


def make():
    orchardist(), gardener(), tea_farmer(), tea_merchant()
    big, little = bean(BEAN), bean('#6fa9a0')
    for part, joint in BEAN_JOINTS.items(): big[part].save(f'spring/big-bean-{part}', joint=joint)
    whole(little).save('stand_egg/watches', foot=True)
    whole(little, 'stares').save('stand_egg/stares', foot=True)
    whole(big).save('stand_egg/big-bean', foot=True)
