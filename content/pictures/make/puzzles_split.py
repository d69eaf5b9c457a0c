"""Malt sugar on a wooden board: cells of 100 that lie edge to edge, what is baked into them, and plates to share it."""
import math, random
from paper import *

SUGAR, RIM, BOARD, RED, GREEN = '#f0b452', '#b56a2a', '#d8b283', '#d2402e', '#7f9a4a'
CELL = (-50, -50, 50, 50)


def board():
    p = Picture().paper(box(-150, -150, 300, 300, 30), BOARD, 7, 2.5)
    for y in range(-110, 130, 36): p.line([(-128, y), (-40, y + 3), (40, y - 2), (128, y + 2)], dark(BOARD, .1), 3)
    p.save('split/board', view=(-164, -164, 164, 164), border=60)


def sugar():
    p, dice = Picture().flat(box(-50.5, -50.5, 101, 101), SUGAR), random.Random(4)
    for a, b in ((-50, -50), (46, -50)): p.flat(box(a, b, 4, 100), light(SUGAR, .3), .7).flat(box(b, a, 100, 4), light(SUGAR, .3), .7)
    for _ in range(9): p.flat(leaf(dice.uniform(-40, 34), dice.uniform(-40, 40), 8, 5, dice.uniform(0, 360), 0), light(SUGAR, .75))
    p.save('split/sugar', view=CELL)
    Picture().flat(cut([(12, 12, 1), (0, 12, 1), (3.5, 3.5), (12, 0, 1)]), RIM).save('split/corner', view=(0, 0, 12, 12))


def sweets():
    p = Picture()
    for x, y, a in ((-13, 9, -24), (14, -8, 18)):
        p.paper(disc(0, 0, 15, 21).turn(a).move(x, y), RED, 3, 2).flat(disc(x - 5, y - 8, 4, 6), light(RED, .5))
        p.flat(leaf(x, y - 18, 13, 8, -70, 0), GREEN)
    p.save('split/berries', view=CELL)
    p = Picture()
    for a in range(-90, 270, 72):
        p.paper(disc(16 * math.cos(math.radians(a)), 16 * math.sin(math.radians(a)), 13), '#fbe3e6', 2.5, 1.6)
    p.flat(disc(0, 0, 9), '#fbe3e6').flat(disc(0, 0, 6), '#d9596c')
    p.save('split/blossom', view=CELL)
    p = Picture()
    for a in (-150, -90, -30): p.paper(leaf(0, 20, 46, 24, a, 0), GREEN, 3, 2).line([(0, 20), (30 * math.cos(math.radians(a)), 20 + 30 * math.sin(math.radians(a)))], light(GREEN, .4), 2.5)
    p.save('split/mint', view=CELL)


def cuts():
    Picture().flat(box(-55, -10, 110, 20, 5), RIM).flat(box(-56, -5, 112, 10), BOARD).save('split/cut', view=(-56, -10, 56, 10))
    p = Picture().flat(box(-55, -9, 110, 18, 9), RED)
    for x in (-42, -14, 14): p.flat(box(x, -3, 28 - 8, 6, 3), '#fff6e3')
    p.save('split/knife', view=(-56, -10, 56, 10))
    Picture().flat(disc(0, 0, 9), RIM, .55).flat(disc(0, 0, 6), '#fff6e3').save('split/nick', view=(-10, -10, 10, 10))
    Picture().flat(disc(0, 0, 21), RED).flat(disc(0, 0, 15), '#fff6e3').save('split/chosen', view=(-22, -22, 22, 22))


def plate():
    p = Picture().paper(disc(0, 0, 94), '#f7f4ea', 7, 2.5).flat(disc(0, 0, 84), '#4f7fa3').flat(disc(0, 0, 80), '#f7f4ea')
    for i in range(16): p.flat(leaf(0, 0, 9, 7, i * 22.5, 0).move(86.5 * math.cos(math.radians(i * 22.5)), 86.5 * math.sin(math.radians(i * 22.5))), '#4f7fa3')
    p.paper(disc(0, 0, 68), '#fdfbf4', 0, 2).save('split/plate', view=(-100, -100, 100, 104))


def sheet(p, x, y, scale, apart=0):
    """Two rows of three cells: berries above, in the outer corners. The halves can lie apart."""
    for row in range(2):
        for i, half in enumerate((-1, -1, 1, 1)):
            at = x + ((i - 1.5) * 100 + half * apart) * scale, y + (row - .5) * 100 * scale
            p.add(drawn['split/sugar'], *at, scale)
            if row == 0 and i in (0, 3): p.add(drawn['split/berries'], *at, scale)


def share(p, x, y, size, turn=1):
    """Half of two rows of three: a row's two cells and one around the corner. The other half lies the other way round."""
    cells = [(x + turn * col * size, y + turn * row * size) for col, row in ((-1, -.5), (0, -.5), (-1, .5))]
    for at in cells: p.flat(box(at[0] - size / 2 - 6, at[1] - size / 2 - 6, size + 12, size + 12, 6), RIM)
    for at in cells: p.add(drawn['split/sugar'], *at, size / 100)
    p.add(drawn['split/berries'], *cells[0], size / 100)


def help():
    """One cut around two corners, and both shares are the same."""
    p, size = Picture().paper(box(-440, -150, 380, 300, 26), BOARD, 4, 2), 104
    for turn in (1, -1): share(p, -250, 0, size, turn)
    way = [(-250 + x * size, y * size) for x, y in ((.5, -1.06), (.5, 0), (-.5, 0), (-.5, 1.06))]
    p.line([(*at, 1) for at in way], RED, 14)
    for (x, y), (to_x, to_y) in zip(way, way[1:]):
        for i in range(5): p.flat(disc(x + (to_x - x) * (i + .5) / 5, y + (to_y - y) * (i + .5) / 5, 3.4), '#fff6e3')
    for x in (150, 346): share(p.add(drawn['split/plate'], x, 0, .95), x + 27, 0, 54)
    p.save('split/help', view=(-446, -156, 446, 156))
    p = Picture().paper(box(-190, -190, 380, 380, 40), BOARD, 4, 2)
    for half in (-1, 1): p.flat(box(half * 13 - (164 if half < 0 else 0) - 6, -88, 176, 176, 6), RIM)
    sheet(p, 0, 0, .82, 16)
    p.save('split/picture')


def make(): board(), sugar(), sweets(), cuts(), plate(), help()
