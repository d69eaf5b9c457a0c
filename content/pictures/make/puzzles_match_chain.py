"""Beans for the winter porridge, mixed on a woven tray, and the pot that takes them. A place of the tray is 120 wide."""
import math, random
from paper import *

PLACE, GLOW = (-60, -60, 60, 60), '#fff3bd'
STRAW, CLAY, INSIDE = '#e3bd74', '#b8714e', '#5f3a2c'


def red_bean(p):
    body = cut('-38,-6 -28,-24 -2,-30 26,-24 40,-2 35,19 18,24 3,18 -10,18 -24,23 -36,13').turn(-18)
    p.paper(body, '#c23d33', 6, 2.4)
    p.flat(cut('-22,-14 0,-21 22,-16 0,-14').turn(-18), '#e8776a', .8)
    return p.paper(cut('-6,6! 2,3 10,8! 2,11').turn(-18), '#fbe9d2', 1, .6)


def lotus_seed(p):
    p.paper(cut('0,-32 20,-26 32,-8 32,14 20,32 0,38 -20,32 -32,14 -32,-8 -20,-26'), '#f6ecd2', 6, 2.4).flat(cut('-21,0 -14,-19 4,-26 -8,-9'), '#ffffff', .9)
    p.flat(disc(0, 31, 11, 5), '#d9c69b')
    p.paper(cut('0,-46! -9,-34 -13,-24! 0,-29 13,-24! 9,-34'), '#8fb85a', 2, 1.4)
    return p.line([(0, -24), (1, -4), (0, 20)], '#e2d3ab', 2.6)


def date(p):
    p.paper(cut('0,-46 -22,-36 -27,-6 -23,28 0,44 23,28 27,-6 22,-36').turn(24), '#8c3327', 6, 2.4)
    for x in (-13, 0, 12):
        wrinkle = cut([(x, -28), (x * 1.3 - 3, -9), (x * 1.2 + 3, 9), (x * .9, 29)], open=True).turn(24)
        p.line([c[0] for c in wrinkle.corners], '#69231d', 3)
    p.flat(cut('-17,-22 -12,-33 -5,-34 -12,-20').turn(24), '#c96a55', .9)
    return p.line([(17, -39), (25, -52)], '#8a6a42', 4.5)


def peanut(p):
    p.paper(cut('0,-47 -21,-38 -23,-17 -13,-1 -22,17 -21,37 0,46 21,37 22,17 13,-1 23,-17 21,-38').turn(-32), '#dba964', 6, 2.4)
    for y, w in ((-31, 15), (-19, 17), (16, 16), (29, 15)):
        for x in (-w, -w * .2, w * .55):
            mark = cut([(x, y), (x + 5, y + 3)], open=True).turn(-32)
            p.line([c[0] for c in mark.corners], '#b9823f', 3.2)
    return p


BEANS = {'red-bean': red_bean, 'lotus-seed': lotus_seed, 'date': date, 'peanut': peanut}


def beans():
    """In a stroke they lie on a bright edge, and a little larger."""
    for name, draw in BEANS.items():
        draw(Picture()).save(f'match_chain/{name}', view=PLACE)
        body, lit = draw(Picture()), Picture()
        outline = max((part[0] for part in body.parts if 'stroke' not in part[1]), key=lambda s: (s.box()[2] - s.box()[0]) * (s.box()[3] - s.box()[1]))
        lit.flat(outline.grow(8), '#e8963a').flat(outline.grow(6), GLOW)
        lit.add(body).save(f'match_chain/{name}-lit', view=PLACE)


def tray():
    """Woven of broad straws, with a rim of bamboo."""
    p = Picture().paper(box(-330, -330, 660, 660, 70), dark(STRAW, .12), 9, 3)
    p.flat(box(-314, -314, 628, 628, 56), STRAW)
    for r in range(15):
        for c in range(15):
            x, y = -300 + c * 40, -300 + r * 40
            if (r + c) % 2: p.flat(box(x + 2, y + 9, 36, 22, 5), light(STRAW, .34)).line([(x + 6, y + 20), (x + 34, y + 20)], light(STRAW, .12), 2)
            else: p.flat(box(x + 9, y + 2, 22, 36, 5), light(STRAW, .22)).line([(x + 20, y + 6), (x + 20, y + 34)], light(STRAW, .05), 2)
    rim = box(-320, -320, 640, 640, 62)
    p.line([q for q in rim.points()] + [next(rim.points())], dark(STRAW, .25), 13).line([(x - 1.5, y - 2) for x, y in rim.points()] + [next(rim.points())], light(STRAW, .2), 6)
    for side in (-1, 1):
        for t in (-200, 0, 200):
            p.paper(box(side * 320 - 12, t - 14, 24, 28, 5), '#b9823f', 2, 1.4).paper(box(t - 14, side * 320 - 12, 28, 24, 5), '#b9823f', 2, 1.4)
    p.save('match_chain/tray', view=(-342, -342, 342, 344))


def signs():
    p = Picture()
    ring = [(52 * math.cos(a), 52 * math.sin(a)) for a in (math.tau / 32 * i for i in range(33))]
    p.line(ring, '#fffaf0', 9).line(ring, '#e0604a', 5).save('match_chain/start', view=PLACE)
    p = Picture()
    for a in range(0, 360, 45): p.paper(leaf(0, 0, 30 if a % 90 else 44, 11, a, 0), GLOW, 1.5, 1)
    p.save('match_chain/trace', view=PLACE)
    p = Picture().paper(box(-40, -10, 80, 20, 9), '#e0604a', 3, 1.6)
    for x in (-24, -8, 8, 24): p.flat(cut([(x - 6, 8, 1), (x + 2, -8, 1), (x + 7, -8, 1), (x - 1, 8, 1)]), '#f6a48c')
    p.save('match_chain/thread', view=(-46, -14, 46, 17), border=13)


# ---- the pot: one looks into it through a window that is cut out of its belly ---------------------------------------

WINDOW = box(-64, -34, 128, 112, 26)


def pot():
    p = Picture()
    for x in (-44, -12, 20): p.paper(cut([(x, 124, 1), (x + 9, 96), (x + 2, 84), (x + 17, 70, 1), (x + 26, 94), (x + 24, 124, 1)]), '#f08a4a', 2, 1.4)
    p.paper(box(-78, 112, 156, 18, 7), '#8b7c74', 4, 2)
    for side in (-1, 1):
        p.line([(side * 84, -22), (side * 103, -14), (side * 102, 8), (side * 86, 14)], dark(CLAY, .25), 11)
    p.paper(cut('-78,-52! -96,-16 -95,40 -66,92 -34,103! 34,103! 66,92 95,40 96,-16 78,-52!'), CLAY, 7, 2.6)
    p.flat(cut('-70,-40 -86,-8 -84,36 -62,76 -74,30 -74,-6'), light(CLAY, .35), .8)
    p.paper(box(-86, -70, 172, 22, 10), light(CLAY, .2), 4, 2)
    p.paper(disc(0, -62, 70, 7), INSIDE, 0, 0)
    p.flat(WINDOW, INSIDE).save('match_chain/pot', view=(-112, -78, 112, 134))
    edge = list(WINDOW.points()) + [next(WINDOW.points())]
    p = Picture().line([(x, y + 2) for x, y in edge], SHADOW, 22, .16).line(edge, CLAY, 21).line(edge, light(CLAY, .28), 8)
    p.save('match_chain/pot-window', view=(-112, -78, 112, 134))


def porridge():
    """Its surface is at y = 0."""
    p = Picture().paper(cut([(-80, 4, 1), (-52, -5), (-20, 3), (14, -5), (48, 3), (80, -3, 1), (80, 130, 1), (-80, 130, 1)]), '#eec3a0', 4, 2.4)
    dice = random.Random(8)
    for i in range(34):
        x, y = dice.uniform(-62, 62), 14 + i * 3.3
        tone = ('#c23d33', '#f6ecd2', '#8c3327', '#dba964', '#fbe5cf')[i % 5]
        p.paper(disc(x, y, dice.uniform(5, 9), dice.uniform(4, 6.5)), tone, 1, .8)
    p.save('match_chain/porridge', view=(-76, -10, 76, 126))


def steam():
    p = Picture().line([(0, 26), (-9, 12), (7, -4), (-4, -20), (3, -30)], '#ffffff', 9, .85)
    p.save('match_chain/steam', view=(-20, -40, 20, 34))


def card():
    p = Picture().paper(box(-146, -146, 292, 292, 38), dark(STRAW, .12), 4, 3).flat(box(-136, -136, 272, 272, 30), light(STRAW, .2))
    order = 'red-bean date peanut lotus-seed red-bean date peanut lotus-seed red-bean'.split()
    at = [((i % 3 - 1) * 88, (i // 3 - 1) * 88) for i in range(9)]
    p.line([at[0], at[4], at[8]], '#e0604a', 13)
    for i, name in enumerate(order): p.add(drawn[f'match_chain/{name}' + ('-lit' if name == 'red-bean' else '')], *at[i], .82)
    p.save('match_chain/card', view=(-150, -150, 150, 150))


def help():
    """A stroke around the corner, and on it goes to the pot."""
    p = Picture().flat(box(-190, -190, 380, 380, 40), light(STRAW, .2))
    rows = 'lotus-seed peanut date', 'red-bean red-bean peanut', 'date lotus-seed red-bean'
    p.line([(-124, 0), (0, 0), (124, 124)], '#e0604a', 18)
    for r, row in enumerate(rows):
        for c, name in enumerate(row.split()):
            p.add(drawn[f'match_chain/{name}' + ('-lit' if name == 'red-bean' else '')], (c - 1) * 124, (r - 1) * 124)
    p.save('match_chain/help', view=(-196, -196, 196, 196))


def make(): beans(), tray(), signs(), pot(), porridge(), steam(), card(), help()
