"""The paper theatre: a village stage with its curtain, its sky, and all that moves on it."""
import math, random
from paper import *
from spring_houses import roof, TILES, WOOD, RED, STONE

GOLD, WINE, BACK = '#f2c14e', '#b23c3a', 608  # BACK: half the width of what hangs on the stage


def masks():
    p = Picture()
    for x, tilt, tone, smile in ((-76, -9, '#fff4e2', 1), (76, 9, '#f7b0bc', -1)):
        def put(shape): return shape.turn(tilt).move(x, 0)
        def points(*places): return [corner[0] for corner in put(Shape([(place, ) * 3 for place in places])).corners]
        p.paper(put(cut([(-54, -42), (0, -52), (54, -42), (44, 22), (0, 52), (-44, 22)])), tone, 5, 2.4)
        for side in (-1, 1):
            p.flat(put(leaf(side * 7, -9, 34 * side, 14, -12 * side * smile)), '#3a2740')
            p.flat(put(disc(side * 30, 12, 8, 6)), RED, .75)
            p.line(points((side * 10, -24), (side * 24, -31), (side * 40, -26)), '#3a2740', 4)
        p.line(points((-17, 24 - smile * 4), (0, 24 + smile * 7), (17, 24 - smile * 4)), RED, 6)
    p.save('theatre/masks')


def house():
    p = Picture()
    p.paper(box(-690, -46, 1380, 62, 4), dark(WOOD, .1), 6, 2.4)  # the beam, with its carved frieze
    p.flat(box(-676, -34, 1352, 36, 3), RED)
    for i in range(23):
        x = (i - 11) * 58
        p.paper(cut([(x - 22, -16, 1), (x, -32, 1), (x + 22, -16, 1), (x, 0, 1)]), (GOLD, '#79b8a4')[i % 2], 2, 1.2)
        p.flat(disc(x, -16, 5), '#fff4e2')
    roof(p, 0, -40, -232, 868, 640, TILES, 41, 10)
    p.paper(cut('-122,-150! 122,-150! 134,-64! -134,-64!'), dark(WOOD, .2), 6, 2.4)  # a plaque: the masks of the play
    p.flat(cut('-110,-140! 110,-140! 119,-74! -119,-74!'), '#2f4a5c')
    p.add(drawn['theatre/masks'], 0, -108, .56)
    for x in (-84, 0, 84): p.paper(disc(x, -108, 5), GOLD, 1.5, 1)
    p.save('theatre/roof', joint=(0, 16))

    p = Picture().paper(box(-31, -548, 62, 560, 4), RED, 7, 2.6).flat(box(8, -548, 21, 560), dark(RED, .16))
    for y in (-530, -70): p.paper(box(-35, y, 70, 17, 4), GOLD, 3, 1.6)
    for k in range(5):  # a verse, all blossom
        x, y = 0, -450 + k * 82
        p.paper(disc(x, y, 22), '#fff4e2', 2, 1.4)
        for i in range(5):
            a = i * 2 * math.pi / 5 - math.pi / 2 + k
            p.flat(disc(x + 9 * math.cos(a), y + 9 * math.sin(a), 6.6), ('#e8798c', '#f2a65a', '#79b8a4')[k % 3])
        p.flat(disc(x, y, 4), GOLD)
    p.paper(box(-44, -34, 88, 46, 9), STONE, 5, 2.4).save('theatre/column', foot=True)

    p = Picture()
    p.paper(box(-772, 8, 1544, 122, 4), STONE, 8, 2.6)
    dice = random.Random(4)
    for row in range(3):
        for i in range(18):
            x = -762 + i * 86 + row % 2 * 40
            w = min(78, 764 - x)
            tone = dice.choice((light(STONE, .35), light(STONE, .15), dark(STONE, .07)))
            if w > 20: p.flat(box(x, 36 + row * 31, w, 25, 5), tone)
    p.paper(box(-790, -12, 1580, 36, 6), '#c98f5c', 5, 2.6)
    for i in range(26): p.line([(-760 + i * 61, -6), (-760 + i * 61, 17)], dark('#c98f5c', .2), 2.5)
    p.save('theatre/platform', joint=(0, 0))


def ridge(height):
    """Everything below a line, as wide as the stage."""
    line = [(x, height(x)) for x in range(-BACK, BACK + 1, 76)]
    return cut([(-BACK, 10, 1), (*line[0], 1), *line[1:-1], (*line[-1], 1), (BACK, 10, 1)])


def sky():
    def sheet(bands):
        p = Picture().flat(box(-BACK, -560, BACK * 2, 570), bands[0])
        for i, tone in enumerate(bands[1:]):
            y = -430 + i * 104
            wave = ridge(lambda x: y + 22 * math.sin(x / 130 + i * 2.1) + 9 * math.sin(x / 47 + i))
            p.paper(wave, tone, 7, 2, .05, -.6)
        return p

    p = sheet(('#bfe0e0', '#d3e8dc', '#ecefd6', '#fbe8c8', '#fcd9b8'))
    for x, y, s in ((-380, -420, .7), (330, -380, .85)): p.add(drawn['spring/cloud-1'], x, y, s)
    p.save('theatre/day', foot=True, view=(-BACK, -550, BACK, 0))

    p, dice = sheet(('#2c3566', '#35427a', '#43528c', '#57679c', '#7480ab')), random.Random(8)
    for i in range(26):
        x, y, r = dice.uniform(-570, 570), dice.uniform(-530, -190), dice.choice((5, 7, 11))
        p.paper(cut([(x + a * math.cos(k * math.pi / 4), y + a * math.sin(k * math.pi / 4), 1)
                     for k, a in enumerate((r, r * .34) * 4)]), '#fff0c0', 1.5, 0)
    for r, o in ((128, .1), (104, .14)): p.flat(disc(250, -372, r), '#fff3d0', o)
    p.paper(disc(250, -372, 78), '#fff0c4', 6, 2.4)
    for x, y, r in ((222, -396, 15), (286, -360, 11), (246, -324, 8)): p.flat(disc(x, y, r), '#f0d9a0')
    rabbit = '236,-402 228,-430! 238,-432 244,-408 250,-436! 260,-436 256,-404 272,-388 262,-366! 222,-366! 220,-388'
    p.paper(cut(rabbit).move(0, 28), '#fffaf0', 2, 1.2)
    p.flat(disc(243, -363, 2.6), '#c8503f')
    p.paper(box(-BACK, -558, BACK * 2, 15, 5), WOOD, 3, 1.6)
    p.save('theatre/night', foot=True, view=(-BACK, -560, BACK, 0))

    p = Picture().paper(box(-6, 60, 12, 460, 3), '#c98f5c', 3, 1.6)
    for i in range(16):
        a = i * 22.5
        ray = cut([(58, -11, 1), (112 if i % 2 else 94, 0, 1), (58, 11, 1)])
        p.paper(ray.turn(a), ('#f6a45c', GOLD)[i % 2], 3, 1.6)
    p.paper(disc(0, 0, 70), '#f9d067', 5, 2.4).flat(disc(0, 0, 56), '#fbdc86')
    for side in (-1, 1):
        p.line([(side * 30, -8), (side * 21, -16), (side * 12, -8)], '#8a4a3a', 4)
        p.flat(disc(side * 33, 10, 9, 7), '#f08a6a', .7)
    p.line([(-13, 14), (0, 24), (13, 14)], '#8a4a3a', 4)
    p.save('theatre/sun', joint=(0, 0))


def hills():
    def hill(p, tone, high, length, phase):
        p.paper(ridge(lambda x: -high - 24 * math.sin(x / length + phase)), tone, 8, 2.2, .055, -.7)
        return p

    p = hill(hill(Picture(), '#7fb59c', 196, 110, 0), '#8cc07e', 150, 150, 2)
    for x, s in ((-470, .34), (-392, .26), (420, .36), (505, .27)):
        p.add(drawn['spring/peach-trunk'], x, -146, s).add(drawn['spring/peach-crown-1'], x, -146 - 300 * s, s)
    p.add(drawn['spring/house-small'], -275, -146, .3).add(drawn['spring/bamboo-2'], 250, -150, .3)
    hill(p, '#a9cf6c', 104, 190, 4.2).save('theatre/hills', foot=True, view=(-BACK, -330, BACK, 0))

    p, edge = hill(Picture(), '#bcd872', 62, 260, 1), [(-300, -48), (0, -40), (300, -34)]
    p.flat(cut([(-BACK, 12, 1), (-BACK, -44, 1), *edge, (BACK, -42, 1), (BACK, 12, 1)]), '#ecd3a2')
    p.line([(-BACK, -44), *edge, (BACK, -42)], '#d5b57f', 5)
    dice = random.Random(2)
    for _ in range(40):
        pebble = disc(dice.uniform(-590, 590), dice.uniform(-30, -6), dice.uniform(5, 12), 4)
        p.flat(pebble, dice.choice(('#d9bd8c', '#f6e4c0')))
    p.save('theatre/road', foot=True, view=(-BACK, -100, BACK, 0))


def curtain():
    p = Picture()
    edge = [(x, 14 + 12 * abs(math.sin(x / 38))) for x in range(0, 617, 19)]
    p.paper(cut([(0, -556, 1), (616, -556, 1), *[(x, y, 1) for x, y in reversed(edge)]]), WINE, 8, 2.6)
    for i in range(8):  # folds
        x = i * 77
        for tone, a, b, c in ((light(WINE, .2), 6, 10, 2), (dark(WINE, .24), 50, 56, 46)):
            p.flat(cut([(x + a, -556, 1), (x + a + 22, -556, 1), (x + b + 22, -250), (x + c + 24, 10, 1),
                        (x + c, 10, 1), (x + b, -250)]), tone)
    for k in range(3):  # clouds of gold thread
        for i in range(4 - k % 2):
            x, y = 78 + i * 154 + k % 2 * 77, -450 + k * 150
            for dx, r in ((-24, 13), (0, 20), (24, 13)): p.line(
                [(x + dx + r * math.cos(a * .6), y - r * math.sin(a * .6)) for a in range(6)], GOLD, 4, .9)
            p.line([(x - 38, y + 2), (x + 38, y + 2)], GOLD, 4, .9)
    p.paper(box(0, -22, 616, 15), GOLD, 2, 1.4)
    for i in range(44): p.line([(7 + i * 14, -6), (7 + i * 14, 19 + 5 * (i % 2))], ('#e8a93e', '#f7d685')[i % 2], 5)
    p.save('theatre/curtain', joint=(0, -556))

    p = Picture()
    for i in range(9):  # what hangs before it for good
        x = (i - 4) * 138
        p.paper(cut([(x - 74, -20, 1), (x + 74, -20, 1), (x + 66, 22), (x, 70), (x - 66, 22)]), (RED, WINE)[i % 2],
                6, 2.4)
        p.line([(x - 62, 20), (x, 62), (x + 62, 20)], GOLD, 6)
        p.paper(disc(x, 12, 13), GOLD, 2, 1.4).flat(disc(x, 12, 6), WINE)
    for i in range(10):
        x = (i - 4.5) * 138
        p.line([(x, -12), (x, 44)], GOLD, 4).paper(disc(x, 44, 9), '#f7d685', 2, 1.2)
        for k in (-1, 0, 1): p.line([(x + k * 4, 52), (x + k * 6, 82)], '#e8a93e', 4)
    p.save('theatre/valance', joint=(0, -20))


def props():
    p = Picture().paper(cut('-34,6! -40,-14! 40,-14! 34,6!'), '#c98f5c', 4, 2)
    p.paper(box(-30, -22, 60, 11, 4), GOLD, 2, 1.6)
    p.paper(cut('-13,-18! -13,-72 13,-76 13,-18!'), '#fff4e2', 3, 1.8).flat(box(3, -68, 8, 50), '#eed9b9')
    p.paper(cut('-13,-72 -4,-78 4,-76 13,-74 11,-56! 5,-66 0,-50! -5,-64 -11,-58!'), '#fffaf0', 1.5, 1)
    p.line([(0, -76), (1, -86)], '#5a4048', 3).save('theatre/candle', foot=True)
    for i, (lean, high) in enumerate(((0, 50), (8, 56), (-3, 60), (-9, 52)), 1):
        p = Picture().flat(disc(0, -20, 46), '#ffd98a', .16).flat(disc(0, -20, 32), '#ffd98a', .2)
        p.paper(cut([(0, 4, 1), (-16, -12), (lean - 5, -high * .7), (lean, -high, 1), (lean + 8, -high * .6),
                     (15, -12)]), '#f08a4c', 2, 1.4)
        p.flat(cut([(0, 1), (-8, -10), (lean * .6, -high * .62, 1), (8, -10)]), '#ffe08a')
        p.save(f'theatre/flame-{i}', joint=(0, 0), view=(-48, -70, 48, 30))

    p = Picture()
    for x in (-78, 78):
        p.paper(box(x - 8, -196, 16, 200, 3), WOOD, 4, 2)
        p.paper(cut([(x - 26, 6, 1), (x - 10, -20, 1), (x + 10, -20, 1), (x + 26, 6, 1)]), dark(WOOD, .15), 3, 1.8)
    p.paper(cut('-112,-214! -84,-202 0,-198 84,-202 112,-214! 104,-186! -104,-186!'), RED, 5, 2.4)
    for x in (-78, 0, 78): p.paper(disc(x, -195, 7), GOLD, 1.5, 1)
    p.save('theatre/bell-stand', foot=True)
    p = Picture().line([(0, 0), (0, 26)], WOOD, 6).paper(disc(0, 24, 12, 10), dark(GOLD, .2), 2, 1.4)
    p.line([(0, 104), (0, 126)], WOOD, 5).paper(disc(0, 128, 9), dark(GOLD, .3), 2, 1.4)
    p.paper(cut('-50,112! -36,84 -36,52 -22,30 0,24 22,30 36,52 36,84 50,112! 25,119 0,113 -25,119'), '#d9a441', 5, 2.6)
    p.flat(cut('14,32 30,54 30,86 42,112! 25,117 14,114! 20,70'), dark('#d9a441', .18))
    p.flat(disc(-20, 62, 5, 18), '#fbe3a0').line([(-40, 95), (0, 99), (40, 95)], '#fbe3a0', 4)
    for x in (-18, 0, 18): p.flat(disc(x, 78, 4.5), '#fbe3a0')
    p.save('theatre/bell', joint=(0, 0))

    p = Picture().paper(box(-46, -9, 200, 18, 6), '#fff4e2', 4, 2)
    for x in range(0, 150, 30): p.flat(cut([(x + 8, -8, 1), (x + 22, -8, 1), (x + 14, 8, 1), (x, 8, 1)]), RED)
    p.paper(box(-50, -16, 32, 32, 6), STONE, 3, 2).paper(disc(0, 0, 11), GOLD, 2, 1.4).save('theatre/bar', joint=(0, 0))

    ox = Picture()  # the ox goes first, as cut out as all the rest: on two sticks
    for part in ('tail', 'body'): ox.add(drawn[f'spring/buffalo-{part}'])
    for side in (-1, 1): ox.add(drawn['spring/buffalo-ear'], -156 + side * 26, -151, 1, side < 0)
    ox.add(drawn['spring/buffalo-head'])
    p = Picture().add(drawn['spring/cart'], -212, 0, 1).add(ox, 120, 0, 1, mirror=True)
    Picture().add(p, 0, 0, .46).save('theatre/cart', foot=True)

    for name, wing in (('1', -40), ('2', -14), ('3', 20)):
        p, navy = Picture(), '#3f4f70'
        p.paper(cut([(-4, -4, 1), (-30, wing * .8 - 8), (-56, wing * 1.5 - 6, 1), (-34, wing * .3), (14, 3, 1)]),
                '#2f3d5c', 2, 1.4)
        p.paper(cut('-26,-5! -74,-20! -52,-2! -78,12! -24,8!'), navy, 3, 1.6)
        p.paper(cut('50,-3 28,-19 -10,-14 -34,0! -6,14 26,12'), navy, 3, 2)
        p.flat(cut('40,6 10,4 -24,2! -4,12 24,11'), '#fff4e2').flat(disc(38, 1, 7, 5), '#d9604b')
        p.paper(cut('48,-6! 63,0! 47,4!'), '#4a3034', 1, 0)
        p.flat(disc(36, -8, 3.4), '#fffaf0').flat(disc(37, -8, 1.8), '#2c2030')
        p.paper(cut([(18, -5, 1), (-6, wing * .9 - 3), (-34, wing * 2, 1), (-20, wing * .5 + 2), (-8, 4, 1)]),
                '#52658c', 3, 1.8)
        p.save(f'theatre/swallow-{name}', view=(-84, -92, 70, 52))

    for i in range(6):
        p = Picture().flat(disc(4, 60, 40, 7), SHADOW, .12).paper(box(-5, -66, 10, 38, 4), '#c98f5c', 2.5, 1.6)
        p.paper(cut('-7,34! 7,34! 0,62!'), '#8a5a40', 2, 1.4)
        p.paper(cut('-58,-16 -50,-32 0,-40 50,-32 58,-16 34,16 9,38! -9,38! -34,16'), '#e0523f', 4, 2.4)
        for k in range(-3, 4):  # stripes that come round
            a = (k + i / 3) * .78
            if abs(a) > 1.5: continue
            x, w = math.sin(a), max(.1, math.cos(a)) * 10
            top = -31 + 3 * x * x
            p.flat(cut([(x * 46 - w, top), (x * 46 + w, top), (x * 53 + w, -12), (x * 30 + w * .6, 15), (x * 9, 35),
                        (x * 30 - w * .6, 15), (x * 53 - w, -12)]), (GOLD, '#fff4e2')[k % 2])
        p.flat(disc(0, -33, 40, 6), '#f3856a').save(f'theatre/top-{i + 1}', view=(-66, -72, 66, 72))


def sprout():
    """White, for scenes to colour."""
    p = Picture().line([(0, 0), (1, -14), (0, -30)], '#e3e0cf', 4)
    for length, angle, tone in ((40, -152, '#f4f1e2'), (43, -30, '#fffdf2')):
        p.paper(leaf(0, -27, length, 20, angle), tone, 2.5, 1.6)
    p.save('theatre/sprout', joint=(0, 0))


def make(): masks(), house(), sky(), hills(), curtain(), props(), sprout()
