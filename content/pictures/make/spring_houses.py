"""Spring: what people built. The ground is y = 0."""
import math, random
from paper import *

TILES, WOOD, RED, WALL, GLOW, STONE = '#52656d', '#8a5a40', '#c8503f', '#fff4e2', '#ffd98a', '#cfc7b4'


def roof(p, x, eave, ridge, wide, narrow, tone, rows=13, lift=9):
    """A tiled roof with lifted corners: `eave` and `ridge` are heights, `wide` and `narrow` half widths."""
    mid, sag = eave + (ridge - eave) * .38, (wide * .68 + narrow * .32) * .93
    p.paper(cut([(x - wide, eave - 20, 1), (x - sag, mid), (x - narrow, ridge, 1), (x + narrow, ridge, 1),
                 (x + sag, mid), (x + wide, eave - 20, 1),
                 (x + wide * .72, eave), (x, eave + 5), (x - wide * .72, eave)]), tone, lift, 2.6)
    for i in range(rows):
        t = (i + .5) / rows * 2 - 1
        p.line([(x + t * narrow, ridge + 6), (x + t * sag, mid), (x + t * wide * .96, eave - 4 - 13 * abs(t)**3)],
               dark(tone, .25) if i % 2 else light(tone, .16), 4)
    for i in range(rows * 2):
        t = (i + .5) / rows - 1
        p.paper(disc(x + t * wide * .95, eave + 1 - 16 * abs(t)**3, 6.4), light(tone, .22), 2, 1.2)
    p.paper(cut([(x - narrow - 22, ridge - 26, 1), (x - narrow + 6, ridge - 10), (x, ridge - 8),
                 (x + narrow - 6, ridge - 10), (x + narrow + 22, ridge - 26, 1),
                 (x + narrow + 8, ridge + 9, 1), (x - narrow - 8, ridge + 9, 1)]), dark(tone, .18), 4, 2.2)
    return p.line([(x - narrow + 6, ridge), (x + narrow - 6, ridge)], light(tone, .3), 2.5)


def window(p, x, y, w, h):
    p.paper(box(x, y, w, h, 3), WOOD, 4, 1.8).flat(box(x + 6, y + 6, w - 12, h - 12), GLOW)
    p.flat(box(x + 6, y + 6, w - 12, (h - 12) * .4), '#ffe9b4')
    for i in (1, 2): p.line([(x + w * i / 3, y + 6), (x + w * i / 3, y + h - 6)], WOOD, 3)
    p.line([(x + 6, y + h / 2), (x + w - 6, y + h / 2)], WOOD, 3)
    p.paper(cut([(x + w / 2, y + h / 2 - 11, 1), (x + w / 2 + 11, y + h / 2, 1), (x + w / 2, y + h / 2 + 11, 1),
                 (x + w / 2 - 11, y + h / 2, 1)]), RED, 1.5, 1)
    return p.paper(box(x - 5, y + h - 2, w + 10, 8, 3), light(WOOD, .25), 3, 1.5)


def door(p, x, w, h, ground=0):
    y = ground - h
    p.paper(box(x - w / 2 - 9, y - 11, w + 18, h + 11), dark(WOOD, .25), 4, 1.8)
    for side in (-1, 1):
        left = x - w / 2 if side < 0 else x + 1
        p.paper(box(left, y, w / 2 - 1, h), RED, 2, 1.6)
        p.flat(box(left + 6, y + h * .62, w / 2 - 13, h * .28, 2), dark(RED, .16))
        c, d = (left + w / 4, y + h * .3), w * .14
        p.paper(cut([(c[0], c[1] - d, 1), (c[0] + d, c[1], 1), (c[0], c[1] + d, 1), (c[0] - d, c[1], 1)]), '#f7cf6a',
                1.5, 1)
        p.flat(disc(*c, d * .36), RED).flat(disc(x + side * 7, y + h * .54, 3.6), '#f7cf6a')
    return p


def lantern(p, x, y, r, string=14):
    p.line([(x, y - r - string), (x, y - r)], WOOD, 2.5)
    p.paper(disc(x, y, r * 1.12, r), '#e0523f', 4, 2).flat(disc(x - r * .12, y - r * .05, r * .62, r * .86), '#f07a55')
    p.flat(disc(x - r * .16, y, r * .26, r * .7), '#ffb36f')
    for side in (-1, 1): p.paper(box(x - r * .5, y + side * r * .95 - 3, r, 6, 2), '#f2c14e', 1.5, 1)
    for k in (-1, 0, 1): p.line([(x + k * r * .25, y + r + 3), (x + k * r * .32, y + r * 1.9)], '#e8a93e', 2)
    return p


def house(name, tiles=TILES, wall=WALL, extra=None):
    """The farm house; `extra` hangs the season on it."""
    p = Picture()
    p.paper(box(-270, -26, 540, 34, 5), STONE, 5, 2.4)
    for i in range(9):
        p.flat(box(-258 + i * 58, -20 + (i % 2) * 9, 44, 9, 3), light(STONE, .3) if i % 3 else dark(STONE, .08))
    p.paper(box(-250, -212, 500, 188), wall, 4, 2).flat(box(-250, -212, 500, 46), '#e6cfb0')
    p.flat(box(-250, -56, 500, 32), '#eed9b9')
    for x in (-250, -88, 74, 236): p.paper(box(x, -212, 15, 188), WOOD, 3, 1.6)
    door(p, 0, 108, 140, -24)
    for side in (-1, 1):
        p.paper(box(side * 74 - 9, -160, 18, 104, 2), '#d9503f', 2, 1.2)
        for k in range(4):
            p.line([(side * 74 - 4, -144 + k * 24), (side * 74 + 4, -144 + k * 24)], '#f7cf6a', 3)
            p.line([(side * 74, -150 + k * 24), (side * 74, -136 + k * 24)], '#f7cf6a', 2.5)
    window(p, -206, -150, 84, 74), window(p, 122, -150, 84, 74)
    p.paper(box(-76, -14, 152, 22, 4), light(STONE, .25), 4, 2).paper(box(-92, -4, 184, 14, 4), light(STONE, .4), 4, 2)
    roof(p, 0, -196, -382, 334, 190, tiles, 17)
    if extra: extra(p)
    lantern(p, -108, -158, 20), lantern(p, 108, -158, 20)
    p.save(name, foot=True)


def small_house():
    p = Picture().paper(box(-150, -20, 300, 28, 4), STONE, 5, 2.2).paper(box(-138, -190, 276, 172), WALL, 4, 2)
    p.flat(box(-138, -190, 276, 30), '#e6cfb0').flat(box(-138, -44, 276, 26), '#eed9b9')
    door(p, -54, 72, 112, -18), window(p, 28, -132, 74, 62)
    roof(p, 0, -178, -286, 160, 118, TILES, 10)
    for side in (-1, 1):  # stepped gables rise above the tiles
        for k, (w, high) in enumerate(((34, 236), (30, 290))):
            x = side * (150 - k * 30)
            p.paper(box(x - w / 2, -high, w, high - 10 if not k else 74), WALL, 4, 2)
            p.paper(cut([(x - w / 2 - 12, -high - 13, 1), (x, -high - 8), (x + w / 2 + 12, -high - 13, 1),
                         (x + w / 2 + 5, -high + 6, 1), (x - w / 2 - 5, -high + 6, 1)]), dark(TILES, .15), 3, 1.8)
    p.save('spring/house-small', foot=True)


def barn():
    p, dice = Picture(), random.Random(3)
    p.paper(box(-150, -140, 300, 148), '#d9b384', 4, 2).flat(box(-150, -140, 300, 34), '#b98f63')
    for x in (-150, -54, 40, 138): p.paper(box(x, -140, 13, 148), WOOD, 3, 1.6)
    p.flat(box(-41, -108, 81, 116), '#5d4038').paper(puff(0, -8, 40, 26, 8, .1, 1), '#f0ca72', 2, 1.5)
    p.line([(-141, -52), (-56, -52)], WOOD, 7).line([(54, -52), (138, -52)], WOOD, 7)
    straw = ('#d9ab56', '#e6bd68', '#f0cd7e', '#f7dc98')
    for row, tone in enumerate(straw):
        y, w = -112 - row * 38, 202 - row * 30
        edge = [(w - i * 2 * w / 15, y + (12 if i % 2 else 0) + dice.uniform(-3, 3), 1) for i in range(16)]
        p.paper(cut([(-w + 24, y - 44, 1), (w - 24, y - 44, 1)] + edge), tone, 5, 2)
        for i in range(9):
            p.line([(-w + 36 + i * (w - 30) / 4.2, y - 30), (-w + 32 + i * (w - 28) / 4.2, y - 8)], dark(tone, .16),
                   2.4)
    p.paper(cut('-116,-264! -60,-282 60,-282 116,-264! 104,-246! -104,-246!'), '#c4924a', 4, 2)
    p.save('spring/barn', foot=True)


def holy():
    p = Picture().paper(box(-96, -24, 192, 32, 4), STONE, 5, 2.4)
    p.paper(box(-80, -36, 160, 14, 3), light(STONE, .3), 4, 2)
    p.paper(box(-62, -134, 124, 100), '#d9604b', 4, 2).flat(cut('-30,-34! -30,-84 0,-108 30,-84 30,-34!'), '#6b3a34')
    p.flat(cut('-22,-34! -22,-80 0,-98 22,-80 22,-34!'), '#f8c66a')
    p.paper(disc(0, -58, 13, 15), '#fff1d6', 2, 1.3).paper(cut('-20,-34! -16,-50 16,-50 20,-34!'), '#c8503f', 2, 1.3)
    for x in (-70, 56): p.paper(box(x, -134, 14, 100), '#b5483a', 3, 1.5)
    roof(p, 0, -126, -186, 112, 58, '#4f8f88', 9)
    for x in (-26, 0, 26): p.line([(x, -24), (x, -42)], '#a8483c', 2.5).flat(disc(x, -44, 3), '#ffb36f')
    p.save('spring/shrine', foot=True)

    p = Picture()
    for x, high in ((-190, 250), (190, 250), (-92, 292), (92, 292)):
        p.paper(box(x - 12, -high, 24, high + 6), RED, 5, 2.2).flat(box(x + 2, -high, 9, high + 6), dark(RED, .18))
        p.paper(box(x - 20, -28, 40, 36, 4), STONE, 4, 2)
    for x, y, w in ((-142, -218, 118), (142, -218, 118), (0, -262, 212)):
        p.paper(box(x - w / 2, y, w, 30, 3), '#d9604b', 4, 2)
        p.paper(box(x - w / 2 + 14, y + 7, w - 28, 16, 3), '#4f8f88', 2, 1.2)
        for k in (-1, 0, 1): p.flat(disc(x + k * w * .2, y + 15, 4.4), '#f7cf6a')
    roof(p, -146, -222, -268, 92, 54, '#4f8f88', 7, 6), roof(p, 146, -222, -268, 92, 54, '#4f8f88', 7, 6)
    roof(p, 0, -272, -338, 152, 92, '#4f8f88', 11)
    lantern(p, -142, -160, 17), lantern(p, 142, -160, 17)
    p.save('spring/gate', foot=True)


def yard():
    p = Picture()
    for x in (-62, 50): p.paper(box(x, -186, 12, 150), WOOD, 4, 1.8)
    p.line([(-54, -150), (54, -150)], '#a97350', 9).line([(0, -150), (0, -88)], '#e8cf9a', 3)
    p.paper(cut('-20,-90! 20,-90! 15,-58! -15,-58!'), '#b98052', 3, 1.8).line([(-18, -78), (18, -78)], '#7d5238', 3)
    p.paper(cut('-76,-70! 76,-70! 70,6! -70,6!'), STONE, 5, 2.4)
    for row in range(3):
        for i in range(5 - row % 2):
            p.flat(box(-66 + i * 28 + (row % 2) * 13, -52 + row * 19, 22, 13, 4),
                   (light(STONE, .35), dark(STONE, .1), light(STONE, .15))[(i + row) % 3])
    p.paper(box(-84, -80, 168, 18, 7), light(STONE, .3), 4, 2)
    roof(p, 0, -176, -222, 102, 56, TILES, 8, 6)
    p.save('spring/well', foot=True)

    def post(p, x, high):
        return p.paper(cut([(x - 8, 6, 1), (x - 7, -high + 6, 1), (x, -high, 1), (x + 8, -high + 7, 1),
                            (x + 8, 6, 1)]), '#c49a6c', 4, 1.8).line([(x + 3, -high + 14), (x + 3, -8)], '#a87e54', 2.5)
    p = Picture()
    for y in (-28, -58):
        p.paper(cut([(-154, y - 6, 1), (0, y - 3), (154, y - 7, 1), (154, y + 5, 1), (0, y + 9), (-154, y + 5, 1)]),
                '#d8b081', 4, 1.6)
    for i, x in enumerate((-120, -60, 0, 60, 120)): post(p, x, 80 + (i * 7) % 11)
    p.save('spring/fence', foot=True)
    p = Picture()
    for y in (-28, -56): p.paper(box(-52, y - 6, 104, 11, 3), '#d8b081', 4, 1.6)
    p.line([(-44, -24), (44, -56)], '#b98a5c', 7)
    post(p, -50, 92), post(p, 50, 92)
    p.save('spring/fence-gate', foot=True)

    p = Picture().paper(box(-34, -14, 68, 20, 4), STONE, 4, 2)
    p.paper(cut('-14,-12! -10,-62! 10,-62! 14,-12!'), '#bdb5a3', 3, 2)
    p.paper(cut('-34,-60! 34,-60! 26,-74! -26,-74!'), light(STONE, .2), 3, 2)
    p.paper(box(-24, -110, 48, 38, 3), '#bdb5a3', 3, 2).flat(box(-15, -104, 30, 28, 9), '#ffd27a')
    p.flat(box(-8, -98, 16, 22, 7), '#fff0bd')
    p.paper(cut('-50,-112! -24,-128 -10,-146! 10,-146! 24,-128 50,-112! 0,-104'), STONE, 5, 2.4)
    p.paper(disc(0, -152, 8), light(STONE, .3), 2, 1.6)
    p.save('spring/stone-lantern', foot=True)
    lantern(Picture(), 0, 0, 24, 26).save('season/red-lantern', joint=(0, -50))

    p, dice = Picture(), random.Random(8)
    for k, (w, y, tone) in enumerate(((88, -44, '#d9ab56'), (74, -78, '#e8bf6a'), (52, -108, '#f3d284'))):
        p.paper(cut([(-w, y + 50, 1), (-w * .92, y), (-w * .3, y - 34), (w * .4, y - 32), (w * .95, y + 4),
                     (w, y + 50, 1)]), tone, 5, 2.2)
        for _ in range(13):
            x, yy = dice.uniform(-w * .8, w * .8), y + dice.uniform(-14, 40)
            p.line([(x, yy), (x + dice.uniform(-12, 12), yy + 14)], dice.choice((light(tone, .4), dark(tone, .16))),
                   2.4)
    p.save('spring/hay', foot=True)

    p = Picture()  # an arch over the stream
    outer = '-210,40! -196,-6 -110,-62 0,-80 110,-62 196,-6 210,40! 116,44! 96,2 50,-26 0,-32 -50,-26 -96,2 -116,44!'
    p.paper(cut(outer), STONE, 7, 2.6)
    for i in range(13):
        a = math.pi * (i + .5) / 13
        p.line([(-122 * math.cos(a), 42 - 78 * math.sin(a)), (-146 * math.cos(a), 42 - 98 * math.sin(a))],
               dark(STONE, .2), 3)
    p.paper(cut('-214,14! -190,-30 -108,-80 0,-98 108,-80 190,-30 214,14! 186,-10 106,-64 0,-82 -106,-64 -186,-10'),
            light(STONE, .35), 5, 2.2)
    for x, y in ((-186, -22), (-112, -74), (-38, -96), (38, -96), (112, -74), (186, -22)):
        p.paper(box(x - 8, y - 34, 16, 42, 4), '#e6dcc6', 3, 1.8)
    p.paper(cut('-190,-48! -112,-100 0,-124 112,-100 190,-48! 190,-40! 112,-91 0,-114 -112,-91 -190,-40!'), '#f1e8d4',
            3, 1.6)
    p.save('spring/bridge')

    p = Picture().line([(0, 4), (0, -150)], '#a97350', 9).line([(-66, -112), (66, -112)], '#a97350', 8)
    p.paper(cut('-70,-124! 0,-134 70,-124! 72,-96! 36,-94! 40,-36! 14,-44! 0,-34! '
                '-16,-46! -40,-36! -36,-94! -72,-96!'), '#6f9dc0', 5, 2.2)
    for x, y in ((-22, -84), (18, -64)): p.paper(box(x - 9, y - 9, 18, 18, 2).turn(12, x, y), '#f3d284', 2, 1.2)
    p.paper(disc(0, -156, 26), '#f3d9a6', 4, 2).flat(disc(-9, -158, 2.8), '#4a3430').flat(disc(9, -158, 2.8), '#4a3430')
    p.line([(-9, -146), (0, -142), (9, -146)], '#a8483c', 2.5)
    p.paper(cut('-50,-166! -18,-186 0,-212! 18,-186 50,-166! 0,-158'), '#e8c178', 5, 2.2)
    p.save('spring/scarecrow', foot=True)

    p = Picture()
    p.paper(cut('-150,6! -60,-70 0,-150! 60,-70 150,6!'), '#f0b27a', 6, 2.4)
    p.flat(cut('0,6! 0,-146! 62,-66 146,6!'), '#e39a63')
    for x in (-84, 76): p.flat(cut([(x * 1.28, 6, 1), (x * .1, -132, 1), (x * .92, 6, 1)]), '#fbe0b5')
    p.flat(cut('-34,6! -14,-50 0,-112! 14,-50 34,6!'), '#6d4a44')
    p.paper(cut('-36,6! -20,-46 0,-114! -30,-60 -58,6!'), '#fbd9a6', 3, 1.6).line([(0, -148), (0, -174)], WOOD, 5)
    p.paper(cut('0,-176! 34,-166! 0,-154!'), RED, 3, 1.4)
    p.save('spring/tent', foot=True)
    p = Picture().paper(cut('-40,6! -20,-52 0,-116! 20,-52 40,6!'), '#fbd9a6', 3, 1.6)
    p.line([(0, -108), (0, 0)], '#e39a63', 2.5).flat(disc(-6, -42, 3), WOOD).flat(disc(6, -42, 3), WOOD)
    p.save('spring/tent-flap', foot=True)

    p = Picture().paper(cut('-170,-44! -120,-20 0,-12 120,-20 176,-52! 140,20 60,32 -60,32 -130,20'), '#a5714c', 5, 2.4)
    p.flat(cut('-150,-28! 0,-2 154,-34! 130,-10 0,10 -128,-8'), '#6f4a38')
    p.line([(-166, -40), (-110, -18), (0, -8), (116, -18), (172, -48)], '#cf9b70', 5)
    p.paper(cut('-66,-14! -66,-70 0,-96 66,-70 66,-14! 0,-4'), '#dcb777', 5, 2.2)
    for x in (-44, -22, 0, 22, 44): p.line([(x, -10), (x * .96, -62), (x * .3, -90)], '#b98f55', 2.6)
    p.flat(cut('-30,-12! -28,-52 0,-66 28,-52 30,-12!'), '#6f4a38').save('spring/boat')


def shade():
    p = Picture()
    for i in range(18): p.flat(disc(0, 0, 100 - i * 4.4, 20 - i * .9), SHADOW, .006 + i * .0022)
    p.save('season/ground-shadow', joint=(-12, 0))  # light falls from the top left


def make(): house('spring/house'), small_house(), barn(), holy(), yard(), shade()
