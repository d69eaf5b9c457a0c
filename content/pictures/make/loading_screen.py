"""The curtain between two scenes: two sheets with a cut-out pattern, four round pictures that fill on the way, and the
plain sheet on which a poem stands."""
import math, random
from paper import *
from spring_land import lotus
from spring_plants import blossom

SHEET, BELOW, DEEP = '#fdf1de', '#f0b09c', '#e08d7c'  # the curtain, and what shows through its cuts
HALF = 1300  # as wide as the widest window needs


def hole(p, shape, depth=3):
    """Cut out: the edge throws its shadow on the sheet below."""
    return p.flat(shape, DEEP).flat(shape.grow(-depth * .55).move(depth * .3, depth * .55), BELOW)


def scroll_cloud(x, y, size, mirror=1):
    """The old cloud of two curls."""
    points = ('-150,20! -132,-18 -92,-28 -78,-60 -34,-84 8,-66 30,-92 78,-84 92,-44 130,-40 150,-4 196,10! 120,24 '
              '60,20 0,30 -70,22')
    return cut(points).scale(size * mirror, size).move(x, y)


def curl(p, x, y, r, mirror=1, tone=SHEET):
    spiral = [(x + mirror * r * (1 - a / 9) * math.cos(a), y + r * (1 - a / 9) * math.sin(a))
              for a in (i * .55 for i in range(13))]
    return p.line(spiral, tone, max(4, r * .17))


def waves(p, side):
    """Rows of round waves along the foot, each wave before the ones behind it."""
    for row in range(3):
        y = 462 + row * 46
        for i in range(15):
            x = side * (i * 100 + (50 if row % 2 else 0))
            if abs(x) > HALF + 60: continue
            tone = (SHEET, '#fbe3cf', '#f8d5c0')[row]
            p.paper(disc(x, y, 56), tone, 4, 2, .05, -.5)
            for r, c in ((43, BELOW), (35, tone), (25, BELOW), (17, tone)): p.flat(disc(x, y, r), c)


def sheet(side):
    """Left (-1) or right (1) half; they meet in a wavy line, and the left one lies on top."""
    p, dice = Picture(), random.Random(5 + side)
    edge = [(30 * math.sin(y / 86) - side * 26, y) for y in range(-620, 621, 62)]
    outer = side * (HALF + 80)
    p.paper(cut([(outer, -620, 1), (*edge[0], 1), *edge[1:-1], (*edge[-1], 1), (outer, 620, 1)]), SHEET, 9, 3, .05)
    for x, y, size, turned in ((560, -440, .85, 1), (960, -250, .8, -1), (1180, -420, .9, 1)):
        turned *= -side
        hole(p, scroll_cloud(side * x, y, size, turned))
        curl(p, side * x + turned * 66 * size, y - 42 * size, 30 * size, turned)
        curl(p, side * x - turned * 34 * size, y - 34 * size, 34 * size, -turned)
        for k in (0, 1):
            hole(p, cut('-90,0! -30,-9 40,-6 96,0! 40,9 -30,7').scale(size * (1 - k * .3)).move(
                side * x + turned * (20 - 60 * k) * size, y + (46 + 24 * k) * size), 2)
    for _ in range(26):  # petals on the wind
        x, y = side * dice.uniform(150, HALF), dice.uniform(-500, 330)
        if abs(x) < 640 and y > -280 or any(math.hypot(abs(x) - a, y - b) < 210
                                            for a, b in ((560, -440), (960, -250), (1180, -420))): continue
        hole(p, cut('-15,0! -4,-10 11,-9! 8,0 11,8! -4,9').scale(dice.uniform(.9, 1.6)).turn(dice.uniform(0, 360)).move(
            x, y), 2)
    waves(p, side)
    left, right = (-HALF, 72) if side < 0 else (-72, HALF)
    p.save(f"loading/sheet-{'left' if side < 0 else 'right'}", view=(left, -540, right, 540))


def crystal(p, x, y, r, tone, width):
    for i in range(6):
        a = i * math.pi / 3 + math.pi / 6
        def at(far, turn=0): return x + r * far * math.cos(a + turn), y + r * far * math.sin(a + turn)
        p.line([(x, y), at(1)], tone, width)
        for far, out in ((.42, .2), (.68, .16)):
            for s in (-1, 1): p.line([at(far), at(far + out, s * .34)], tone, width * .75)
    return p


def seasons():
    """The bar. Each picture also lies there empty, pressed into the sheet."""
    def peach(p):
        p.line([(-52, 34), (-20, 14), (14, 6), (50, -26)], '#8a5a4c', 7).line([(-6, 10), (4, 30), (24, 40)], '#8a5a4c', 5)
        for x, y, r, turn in ((-10, -6, 30, .2), (30, -24, 19, 1), (20, 36, 17, .6), (-38, 24, 15, 0)):
            blossom(p, x, y, r, '#fffaf2', '#e8607a', turn, 2)
    def pond(p):
        for y in (34, 46): p.line([(x, y + 3 * math.sin(x / 9)) for x in range(-46, 47, 8)], '#d3efdc', 3.5)
        p.add(lotus('#f58fae'), 0, 30, 1.02)
    def maple(p):
        leaf_red = cut('-24,0! -8,-8 -10,-24! 2,-12 18,-20! 14,-4 28,0! 14,4 18,20! 2,12 -10,24! -8,8')
        for x, y, size, turn, tone in ((22, 26, .95, 150, '#fbd98a'), (-6, -6, 1.9, -70, '#b93c2c')):
            p.paper(leaf_red.scale(size).turn(turn).move(x, y), tone, 3, 1.6)
        p.line([(-16, 24), (-9, 0), (2, -34)], '#8e2a20', 3)
    def snow(p): crystal(p, 0, 0, 50, '#ffffff', 7)

    empty = Picture().flat(disc(0, 0, 72), DEEP, .5).flat(disc(1.5, 3, 69), '#f6dcc6').flat(disc(1.5, 3, 60), '#fae6d3')
    empty.save('loading/empty', view=(-80, -80, 80, 80))
    for name, tone, draw in (('spring', '#f5a9ad', peach), ('summer', '#58ad8c', pond), ('fall', '#f0a04b', maple),
                             ('winter', '#5c74a8', snow)):
        p = Picture().paper(disc(0, 0, 70), '#fffaf0', 5, 2).flat(disc(0, 0, 62), dark(tone, .12))
        draw(p.flat(disc(1, 2, 59.5), tone))
        p.save(f'loading/{name}', view=(-80, -80, 80, 80))


def words():
    """Plain paper for a poem, a little darker than the curtain's so that it lies on top."""
    p = Picture().paper(box(-90, -90, 180, 180, 16), '#fffaf0', 7, 2.4)
    p.save('loading/words', view=(-104, -104, 104, 104), border=40)


def make(): sheet(-1), sheet(1), seasons(), words()
