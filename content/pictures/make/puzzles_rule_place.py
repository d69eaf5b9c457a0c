"""The Divine Farmer's altar: three hollows, and two rings in the wall behind him."""
import math, random
from paper import *
from ui_kit import INK, RED, GOLD

STONE, MIST = '#d6ccb6', '#e6efdc'
SUN = ((-172, RED), (-134, GOLD), (-112, RED), (-64, '#f08a4b'), (-20, GOLD), (8, RED), (62, GOLD), (84, '#f08a4b'), (118, RED), (150, GOLD))
MOON = ((-166, '#5f7fb0'), (-140, '#a9c3dd'), (-88, '#5f7fb0'), (-58, '#7fa3c9'), (-30, '#a9c3dd'), (14, '#5f7fb0'), (36, '#a9c3dd'), (76, '#7fa3c9'), (108, '#5f7fb0'), (160, '#a9c3dd'))
SUN_TARGET, MOON_TARGET = 40, 130  # where each ring's bead points in the end, counted as in levels


def at(r, degrees): return r * math.cos(math.radians(degrees)), -r * math.sin(math.radians(degrees))


def rays(p, r1, r2, marks, turn=0, x=0, y=0):
    """What runs across ring and wall: broken while the ring stands wrong."""
    for a, tone in marks:
        half = 5.2
        corners = [at(r, a - turn + side * half * 62 / r) for r, side in ((r1, -1), (r2, -1), (r2, 1), (r1, 1))]
        p.flat(cut([(x + u, y + v, 1) for u, v in corners]), tone)
    return p


def rings():
    for name, skin, marks, target in (('sun', '#fbe3b0', SUN, SUN_TARGET), ('moon', '#e3ecf2', MOON, MOON_TARGET)):
        p = Picture().paper(disc(0, 0, 110), dark(skin, .2), 4, 0).flat(disc(0, 0, 110), light(skin, .5)).flat(disc(0, 0, 107), skin)
        rays(p, 40, 107, marks, target).flat(disc(0, 0, 60), dark(skin, .2))
        p.paper(disc(92, 0, 17), '#d9503f' if name == 'sun' else '#3f6ea0', 3, 2).flat(disc(87, -5, 5), '#ffffff', .75)
        p.save(f'rule_place/{name}-ring', view=(-118, -118, 118, 118))
    p = Picture().paper(disc(0, 0, 55), '#f5a63f', 3, 2).flat(disc(0, 0, 44), '#f9bf5a')
    for s in (-1, 1): p.line([(s * 24, -6), (s * 16, -13), (s * 8, -6)], INK, 4).flat(disc(s * 27, 8, 7, 5), '#ee7f4e', .7)
    p.line([(-10, 12), (0, 19), (10, 12)], INK, 4).save('rule_place/sun', view=(-60, -60, 60, 60))
    p = Picture().paper(disc(0, 0, 55), '#46638f', 3, 2).flat(disc(0, 0, 46), '#5576a6')
    p.paper(cut('10,-40! -24,-34 -38,0 -22,36 12,40! -6,24 -12,0 -6,-24'), '#fbf3d8', 2, 1.6)
    for x, y, r in ((18, -18, 4), (28, 8, 3), (10, 14, 2.6)): p.flat(disc(x, y, r), '#fbf3d8')
    p.save('rule_place/moon', view=(-60, -60, 60, 60))


def plate(p, x, y, marks, target, tone):
    p.paper(disc(x, y, 152), STONE, 5, 2.6).flat(disc(x, y, 143), dark(STONE, .08))
    rays(p, 108, 143, marks, 0, x, y)
    p.flat(disc(x, y, 115), dark(STONE, .3))
    u, v = at(129, target)  # the bead belongs here
    p.paper(disc(x + u, y + v, 17), light(STONE, .5), 1, 1).flat(disc(x + u, y + v, 11), tone)


SIGNS = (-232, 'sky'), (0, 'water'), (232, 'yard')


def sign(p, x, y, what):
    p.paper(box(x - 62, y - 34, 124, 70, 12), light(STONE, .35), 4, 2)
    if what == 'sky':
        for dx, dy, r in ((-24, 6, 16), (2, -4, 21), (28, 6, 15)): p.flat(disc(x + dx, y + dy, r), '#7fb0cf')
        p.flat(box(x - 40, y + 6, 83, 16, 8), '#7fb0cf')
    elif what == 'water':
        for k in range(3): p.line([(x - 44, y - 14 + k * 15), (x - 30, y - 21 + k * 15), (x - 15, y - 14 + k * 15), (x, y - 21 + k * 15), (x + 15, y - 14 + k * 15), (x + 30, y - 21 + k * 15), (x + 44, y - 14 + k * 15)], '#4f93b8', 6)
    else:
        for k in range(5): p.paper(cut([(x - 46 + k * 21, y + 24, 1), (x - 46 + k * 21, y - 12, 1), (x - 38 + k * 21, y - 22, 1), (x - 30 + k * 21, y - 12, 1), (x - 30 + k * 21, y + 24, 1)]), '#b07a4c', 1, 1)
        p.flat(box(x - 48, y - 4, 98, 7, 2), '#8f5f3a').flat(box(x - 48, y + 12, 98, 7, 2), '#8f5f3a')


def hall():
    dice = random.Random(6)
    p = Picture().flat(box(-450, -345, 900, 690, 20), MIST)
    for x, y, w, h, tone in ((-250, 60, 420, 190, '#c9dfbd'), (230, 50, 460, 220, '#c9dfbd'), (-20, 120, 640, 200, '#aed09f')): p.flat(disc(x, y + 70, w * .5, h), tone)
    for k in range(7):  # rows of tea
        p.line([(-420 + k * 8, 60 + k * 14), (-140, 16 + k * 16), (140, 18 + k * 16), (420 - k * 8, 58 + k * 14)], '#86b676', 7, .7)
    for _ in range(70):
        x, y = dice.uniform(-430, 430), dice.uniform(-330, 60)
        p.line([(x, y), (x - 3, y + 22)], '#ffffff', 2, .6)
    for s, marks, target, tone in ((-1, SUN, SUN_TARGET, '#b9483a'), (1, MOON, MOON_TARGET, '#35587f')): plate(p, s * 288, -130, marks, target, tone)
    p.flat(box(-450, 150, 900, 195, 20), dark('#aed09f', .1))
    p.paper(cut('-430,132! 430,132! 440,330! -440,330!'), STONE, 8, 3).flat(cut('-430,132! 430,132! 431,152! -431,152!'), light(STONE, .5))
    for x in (-430, -110, 122, 414): p.line([(x + 4, 170), (x + 12, 196), (x + 6, 226)], dark(STONE, .12), 3)
    for x, what in SIGNS:
        p.flat(disc(x, 240, 84, 78), dark(STONE, .16)).flat(disc(x + 2, 244, 78, 72), dark(STONE, .38)).flat(disc(x, 250, 70, 62), dark(STONE, .28))
    p.save('rule_place/hall', view=(-450, -345, 450, 345))
    for x, what in SIGNS:
        sign(p := Picture(), 0, 0, what)
        p.save(f'rule_place/{what}', view=(-72, -44, 72, 48))
    p = Picture()
    for r, a in ((70, .12), (58, .16), (44, .2)): p.flat(disc(0, 0, r, r * .9), '#fff3c4', a)
    p.save('rule_place/empty', view=(-78, -72, 78, 72))
    p = Picture().paper(box(-130, -112, 260, 224, 16), STONE, 6, 3).flat(disc(0, 8, 84, 78), dark(STONE, .16))
    p.flat(disc(2, 12, 78, 72), dark(STONE, .38)).flat(disc(0, 18, 70, 62), dark(STONE, .28)).save('rule_place/hollow')


def farmer():
    robe, leaf1, leaf2, skin, hair = '#c98d52', '#6fae4f', '#93c765', '#f3c9a2', '#6a4636'
    p = Picture().paper(box(-128, -24, 256, 30, 6), dark(STONE, .12), 4, 2).paper(box(-108, -46, 216, 26, 5), STONE, 3, 2)
    p.paper(cut('-88,-44! -98,-120 -84,-196 -40,-226 40,-226 84,-196 98,-120 88,-44!'), robe, 6, 2.6)
    p.flat(cut('-10,-214! 10,-214! 16,-46! -16,-46!'), dark(robe, .14))
    for x in (-58, -34, 34, 58): p.line([(x * .9, -120), (x * 1.08, -50)], dark(robe, .16), 4)
    p.paper(cut('-92,-112! 0,-98 92,-112! 92,-92! 0,-78 -92,-92!'), '#e3c07a', 2, 1.6).paper(disc(0, -88, 11), '#e3c07a', 2, 1.4)
    for row, y, count, tones in ((0, -176, 9, (leaf1, dark(leaf1, .1))), (1, -198, 8, (leaf2, leaf1)), (2, -216, 7, (light(leaf2, .2), leaf2))):
        for k in range(count):
            t = k / (count - 1) * 2 - 1
            p.paper(leaf(t * (78 - row * 14), y + 10 * t * t, 54 - row * 6, 26, 90 - t * 44, 0), tones[k % 2], 2.5, 1.6)
    for s in (-1, 1): p.paper(cut([(s * 92, -160), (s * 106, -120), (s * 74, -104), (s * 50, -122, 1), (s * 70, -150, 1)]), robe, 4, 2).paper(disc(s * 50, -116, 16), skin, 2.5, 1.8)
    p.line([(-50, -70), (-52, -130), (-66, -214)], '#b98a3c', 6)
    for k in range(6):
        for s in (-1, 1): p.paper(leaf(-62 - k * 1.4, -180 - k * 12, 25, 12, -96 + s * 40, 0), '#edc35a', 1.5, 1)
    for a in (-120, -92, -64): p.paper(leaf(52, -126, 58, 20, a), '#4f9a58', 2, 1.4)
    p.save('rule_place/body', view=(-140, -280, 140, 8))

    p = Picture()
    for s in (-1, 1): p.paper(disc(s * 34, -128, 20, 17), hair, 3, 1.8)
    p.paper(disc(0, -84, 62, 56), hair, 4, 2)
    for s in (-1, 1): p.paper(disc(s * 56, -66, 12, 15), skin, 2, 1.6)
    p.paper(disc(0, -66, 54, 54), skin, 2, 2)
    p.paper(cut('-53,-62! -40,-46 -18,-52 0,-44 18,-52 40,-46 53,-62! 50,-14 26,18 0,34 -26,18 -50,-14'), light(hair, .12), 3, 1.8)
    for x in (-24, 0, 24): p.line([(x, -28), (x * .7, -4), (x * .4, 16)], dark(hair, .05), 3)
    p.paper(cut('-26,-42! -8,-52 0,-46 8,-52 26,-42! 10,-34 0,-37 -10,-34'), hair, 1.5, 1)
    p.line([(-7, -31), (0, -27), (7, -31)], '#b9534a', 4)
    for s in (-1, 1):
        p.line([(s * 30, -70), (s * 21, -76), (s * 12, -70)], INK, 4).line([(s * 34, -88), (s * 22, -94), (s * 10, -89)], hair, 5)
        p.flat(disc(s * 34, -58, 8, 5), '#ee9a84', .7)
    p.paper(disc(0, -62, 8, 7), dark(skin, .06), 1, 1)
    for k in range(7):
        t = k / 6 * 2 - 1
        p.paper(leaf(t * 50, -104 - 12 * (1 - t * t), 30, 16, -90 + t * 46, 0), (leaf1, leaf2)[k % 2], 2, 1.4)
    p.save('rule_place/head', view=(-80, -156, 80, 40))


def explained():
    """Three hollows, and nobody says yet what belongs where; the two ways in which a ring can be turned; and which one is."""
    p = Picture().paper(box(-300, -74, 600, 148, 22), STONE, 5, 3)
    for x in (-190, 0, 190): p.flat(disc(x, 0, 62, 56), dark(STONE, .16)).flat(disc(x + 1, 3, 57, 51), dark(STONE, .34))
    p.save('rule_place/hollows')
    p = Picture()
    for side in (-1, 1):
        way = [at(134, side * a) for a in range(14, 41, 2)]
        p.line(way, '#ffffff', 15).line(way, '#d9543f', 8)
        tip = [at(r, side * a) + (1, ) for r, a in ((134, 52), (150, 38), (118, 38))]
        p.flat(cut(tip).grow(4), '#ffffff').flat(cut(tip), '#d9543f')
    p.save('rule_place/turn', view=(-156, -156, 156, 156))
    around = [at(157, a) for a in range(0, 361, 6)]
    Picture().line(around, '#ffffff', 14).line(around, '#d9543f', 7).save('rule_place/chosen', view=(-168, -168, 168, 168))


def make(): rings(), hall(), farmer(), explained()
