"""Spring: neighbours in parts, so that chance can put them together anew. All are drawn around the same feet."""
import math
from paper import *
from spring_people import SKIN, arm, coat, face, hat

HAIR, GREY = '#43303a', '#cfc9c6'


def back_hair(p, tone, r=34): return p.paper(disc(0, -157, r, r * .97), tone, 3, 2)


def fringe(p, tone, part=0):
    return p.paper(cut([(-31, -150, 1), (-32, -174), (0, -189), (32, -174), (31, -150, 1), (20, -166), (part, -171, 1),
                        (-20, -166)]), light(tone, .06), 2, 1.5)


def with_bun(p, tone=HAIR, pin='#e0523f', part=-8):
    p.paper(disc(0, -194, 17, 15), tone, 3, 2).line([(-25, -201), (25, -190)], pin, 4)
    p.paper(disc(26, -190, 5), '#f7cf6a', 1.5, 1)
    return fringe(face(back_hair(p, tone), 0, -150, 30), tone, part)


def with_kerchief(p):
    p.paper(cut('-30,-140! -38,-150 -34,-180 0,-194 34,-180 38,-150 30,-140! 40,-122! 22,-126! 0,-132'), '#6d9fc0', 3, 2)
    face(p, 0, -150, 29)
    p.paper(cut('-31,-152! -32,-176 0,-191 32,-176 31,-152! 16,-170 0,-173 -16,-170'), '#7fb0cf', 2.5, 1.6)
    for x, y in ((-20, -175), (0, -182), (20, -175)): p.flat(disc(x, y, 3.2), '#fff4e2')
    return p


def with_braids(p):
    back_hair(p, HAIR)
    for side in (-1, 1):
        for k in range(4): p.paper(disc(side * (33 + k * 1.5), -140 + k * 13, 9 - k * .8), HAIR, 2, 1.4)
        p.paper(disc(side * 39, -90, 5.5), '#f4b63f', 1.5, 1)
    return fringe(face(p, 0, -150, 30), HAIR)


def with_hat(p, tone, hair=HAIR, beard=None):
    face(back_hair(p, hair, 33), 0, -150, 30)
    if beard: whiskers(p, beard)
    return hat(p, 0, -168, 58, tone)


def whiskers(p, tone, long=0):
    p.paper(cut([(-24, -137, 1), (-8, -141), (0, -139), (8, -141), (24, -137, 1), (15, -119), (0, -110 + long),
                 (-15, -119)]), tone, 2, 1.4)
    return p.line([(-6, -133), (0, -130), (6, -133)], '#b5483a', 2.6)


def with_knot(p):
    p.paper(disc(0, -192, 11, 10), HAIR, 2.5, 1.6)
    fringe(face(back_hair(p, HAIR, 33), 0, -150, 30), HAIR, 10)
    return p.paper(cut('-32,-166! 0,-180 32,-166! 32,-158! 0,-171 -32,-158!'), '#e8a23d', 2, 1.4)


def with_cap(p):
    face(back_hair(p, HAIR, 32), 0, -150, 30)
    p.line([(-11, -142), (0, -145), (11, -142)], HAIR, 5)
    p.paper(cut('-33,-163! -31,-186 0,-195 31,-186 33,-163!'), '#5d7590', 3.5, 2)
    return p.paper(cut('-37,-162! 0,-174 37,-162! 24,-156 0,-161 -24,-156'), dark('#5d7590', .15), 2.5, 1.5)


def old_man(p):
    for side in (-1, 1): p.paper(disc(side * 29, -153, 10, 13), GREY, 2, 1.4)
    whiskers(face(p, 0, -152, 30), '#f3efe9', 14)
    for side in (-1, 1): p.line([(side * 6, -163), (side * 16, -164)], '#f3efe9', 4)
    return p


WOMEN = (with_bun, with_kerchief, with_braids, lambda p: with_bun(p, '#a4623f', '#6fa07f', 6),
         lambda p: with_hat(p, '#f0cf8e', '#6b4433'))
MEN = (with_knot, with_cap, old_man, lambda p: with_hat(p, '#d9b06a', HAIR, '#5a4048'),
       lambda p: fringe(face(back_hair(p, '#7a4b36', 33), 0, -150, 30), '#7a4b36', -12))

COATS = (('#5f8fb0', '#fff4e2'), ('#7fae6c', '#fbe3b8'), ('#a0718f', '#f9d9c0'), ('#e3a54a', '#8a4b3a'),
         ('#4f9a94', '#ffe2a6'), ('#c96a7c', '#fff1e0'), ('#8c8fb8', '#f6c35c'))


def pattern(p, number, tone, trim):
    """Something that tells a coat from all others, also by its shape."""
    if number % 3 == 0:
        for x, y in ((-24, -80), (-17, -98), (26, -78), (20, -100)): p.flat(disc(x, y, 3.6), trim)
    elif number % 3 == 1:
        p.paper(cut('-26,-74! 26,-74! 30,-32! 0,-28 -30,-32!'), light(tone, .45), 2.5, 1.5)
        p.line([(-34, -75), (0, -71), (34, -75)], dark(tone), 4)
    else:
        for side in (-1, 1): p.paper(box(side * 22 - 9, -72, 18, 18, 3), dark(tone, .16), 1.5, 1.2)
    return p


def leg(trousers, shoe, bare=False):
    p = Picture()
    if bare: p.paper(box(-6, -30, 12, 26, 2), SKIN, 2, 1.4)
    p.paper(cut([(-13, -58, 1), (13, -58, 1), (10, -22 if bare else -8, 1), (-10, -22 if bare else -8, 1)]), trousers, 3, 1.8)
    return p.paper(cut([(-12, 2, 1), (-9, -11), (8, -11), (15, 2, 1)]), shoe, 2, 1.4)


def scarf(tone, stripe):
    p = Picture().paper(cut('6,-126! 24,-128! 30,-82! 12,-80!'), dark(tone, .08), 3, 1.8)
    for y in (-96, -90): p.line([(12, y), (27, y - 2)], stripe, 3)
    for x in (14, 19, 24, 28): p.line([(x, -82), (x + 1, -75)], tone, 3)
    p.paper(cut('-30,-138! 0,-128 30,-138! 32,-124 0,-110 -32,-124'), tone, 4, 2)
    return p.line([(-27, -127), (0, -118), (27, -127)], stripe, 3.5)


def mitten(tone):
    x, y = 50 * math.cos(math.radians(66)), 50 * math.sin(math.radians(66))
    return Picture().paper(disc(x + 1, y + 2, 11.5, 12.5), tone, 2, 1.5).paper(disc(x + 11, y - 2, 5, 6), tone, 1.5,
            1).paper(box(-11, -5, 22, 9, 4).turn(-24).move(x - 3, y - 9), light(tone, .5), 1.5, 1)


def make():
    for kind, heads in ('woman', WOMEN), ('man', MEN):
        for i, head in enumerate(heads, 1): head(Picture()).save(f'spring/neighbour-{kind}-{i}', joint=(0, -128))
    for i, (tone, trim) in enumerate(COATS, 1):
        pattern(coat(Picture(), tone, trim), i, tone, trim).save(f'spring/neighbour-coat-{i}', joint=(0, -40))
        arm(tone, 0, 0, 66, 50).save(f'spring/neighbour-arm-{i}', joint=(0, 0))
    for i, (trousers, shoe, bare) in enumerate((('#7b5a78', '#d9604f', False), ('#54688a', '#6b4a3a', False),
                                                ('#5a6b5e', '#6b4a3a', False), ('#8a6a4c', '#d8b071', True))):
        leg(trousers, shoe, bare).save(f'spring/neighbour-leg-{("woman", "man")[i // 2]}-{i % 2 + 1}', joint=(0, -50))
    for i, (tone, stripe) in enumerate((('#d9543f', '#fbe3b8'), ('#5f9a7a', '#fff4e2'), ('#e8a23d', '#b5483a')), 1):
        scarf(tone, stripe).save(f'season/scarf-{i}', joint=(0, -128))
        mitten(tone).save(f'season/mitten-{i}', joint=(0, 0))
