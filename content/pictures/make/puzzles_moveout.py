"""A paved yard in autumn, seen from above: a ladder, and what stands around it on trays. A cell is 200 wide."""
import random
from paper import *

CELL = 200
STRAW, WOOD, CLAY, RED, GOLD, FRUIT, LEAF = '#e3c183', '#b98251', '#9a5a3c', '#d2402e', '#f0b64c', '#f07f2d', '#7f9a4a'


def yard():
    p, dice = Picture().paper(box(-200, -200, 400, 400, 16), '#c9a878', 7), random.Random(3)
    p.flat(box(-189, -189, 378, 378, 9), '#d9bb8c')
    p.save('moveout/yard', view=(-212, -212, 212, 212), border=30)
    p = Picture().flat(box(-97, -97, 194, 194, 16), '#efdcb6').flat(box(-95, -94, 190, 189, 15), '#e9d3a8')
    for _ in range(7):
        x, y = dice.uniform(-76, 76), dice.uniform(-76, 76)
        p.flat(disc(x, y, dice.uniform(3, 6), dice.uniform(2, 4)), '#dcc190', .8)
    p.save('moveout/ground', view=(-100, -100, 100, 100))


def way():
    """An arrowhead that points to the left."""
    p = Picture().flat(cut('-10,0! 8,-20! 8,20!').grow(4), '#7a4a32').flat(cut('-10,0! 8,-20! 8,20!'), '#fff3d8')
    p.save('moveout/way', view=(-14, -26, 14, 26))


def rails(p, colour, rung, lift=4):
    for i in range(7): p.paper(box(-166 + i * 51, -52, 17, 104, 6), rung, lift, 2)
    for y in (-62, 38): p.paper(box(-188, y, 376, 25, 9), colour, lift, 2.5)
    return p


def ladder():
    p = rails(Picture(), RED, light(RED, .25))
    for x in (-160, 160):
        for y in (-49.5, 50.5): p.flat(disc(x, y, 6), GOLD)
    p.save('moveout/ladder', view=(-CELL, -100, CELL, 100))


def exit():
    """Where the ladder has to lie: its shape, drawn on the ground."""
    p = Picture().flat(box(-194, -94, 388, 188, 22), RED, .75).flat(box(-186, -86, 372, 172, 16), '#ffe9bd')
    for i in range(7): p.flat(box(-166 + i * 51, -52, 17, 104, 6), RED, .26)
    for y in (-62, 38): p.flat(box(-188 + 12, y, 352, 25, 9), RED, .32)
    p.save('moveout/exit', view=(-CELL, -100, CELL, 100))


def fruit(p, x, y, r):
    p.paper(disc(x, y, r, r * .9), FRUIT, 4, 2).flat(disc(x - r * .3, y - r * .3, r * .3, r * .2), light(FRUIT, .45))
    for a in (20, 110, 200, 290): p.flat(leaf(x, y - r * .35, r * .62, r * .42, a, 0), LEAF)
    return p


def persimmons():
    """A branch hangs over the wall, too high for a hand."""
    p = Picture().line('52,-118 44,-66 4,-22 -30,30', dark(WOOD, .25), 13).line('36,-56 30,20 32,74', dark(WOOD, .25), 8)
    for x, y, a in ((44, -84, -160), (50, -100, -30), (8, -22, -170), (34, 0, 30), (-14, 4, 175)):
        p.paper(leaf(x, y, 52, 28, a), LEAF if a < 0 else '#d9922e', 3, 1.6)
    for x, y, r in ((-34, 58, 31), (32, 96, 31)): fruit(p, x, y, r)
    p.save('moveout/persimmons', view=(-76, -130, 96, 140))


def jar(p, x, y):
    p.paper(cut([(x - 30, y - 34, 1), (x + 30, y - 34, 1), (x + 52, y + 2), (x + 34, y + 56, 1), (x - 34, y + 56, 1), (x - 52, y + 2)]), CLAY, 6, 2.5)
    p.flat(cut([(x - 42, y - 6, 1), (x + 42, y - 6, 1), (x + 44, y + 10, 1), (x - 44, y + 10, 1)]), GOLD)
    p.paper(disc(x, y - 38, 36, 15), '#f4e3c0', 3, 1.6)
    p.paper(cut([(x, y - 10, 1), (x + 25, y + 15, 1), (x, y + 40, 1), (x - 25, y + 15, 1)]), RED, 1.5, 1.4)


def basket(p, x, y):
    for dx, dy in ((-24, -18), (24, -18), (0, -30)): fruit(p, x + dx, y + dy, 25)
    p.paper(cut([(x - 56, y - 12, 1), (x + 56, y - 12, 1), (x + 42, y + 52), (x, y + 58), (x - 42, y + 52)]), STRAW, 5, 2.5)
    for i in range(3):
        p.line([(x - 48 + i * 5, y + 6 + i * 16), (x, y + 11 + i * 17), (x + 48 - i * 5, y + 6 + i * 16)], dark(STRAW, .28), 4)
    p.paper(box(x - 61, y - 20, 122, 15, 7), light(WOOD, .25), 2, 1.6)


def tray(across, down, colour, thing):
    """A tray with the same thing in each of its cells."""
    w, h = across * CELL / 2, down * CELL / 2
    p = Picture().paper(box(8 - w, 8 - h, 2 * w - 16, 2 * h - 16, 30), dark(colour, .1), 0, 3)
    p.flat(box(20 - w, 20 - h, 2 * w - 40, 2 * h - 40, 20), colour)
    for row in range(down):
        for i in range(across): thing(p, (i + .5) * CELL - w, (row + .5) * CELL - h - 4)
    return p


def things():
    for name, across, down, colour, thing in (
            ('basket', 1, 1, '#a9bd7a', basket), ('jars-across', 2, 1, '#cf9a63', jar), ('jars-upright', 1, 2, '#cf9a63', jar),
            ('baskets-across', 3, 1, '#8fb0a5', basket), ('baskets-upright', 1, 3, '#8fb0a5', basket)):
        tray(across, down, colour, thing).save(f'moveout/{name}', view=(-across * 100, -down * 100, across * 100, down * 100))


def corner(p, x, y, jars, ladder, scale):
    """Three cells by two of a yard: the ladder, and a tray of jars that stands before the place for it, or aside."""
    for row in range(3):
        for i in range(3): p.add(drawn['moveout/ground'], x + (i - 1) * CELL * scale, y + (row - 1) * CELL * scale, scale)
    if ladder == 0: p.add(drawn['moveout/exit'], x + .5 * CELL * scale, y - CELL * scale, scale)
    p.add(drawn['moveout/ladder'], x + (ladder - .5) * CELL * scale, y - CELL * scale, scale)
    p.add(drawn['moveout/jars-upright'], x + CELL * scale, y + jars * CELL * scale, scale)


def help():
    p = Picture()
    for side, jars, at in ((-1, -.5, 0), (1, .5, 1)):
        p.paper(box(side * 250 - 190, -190, 380, 380, 12), '#c9a878', 4, 1)
        corner(p, side * 250, 0, jars, at, .61)
    p.save('moveout/help')
    p = Picture().paper(box(-190, -190, 380, 380, 12), '#c9a878', 4, 1)
    corner(p, 0, 0, .5, 0, .61)
    p.save('moveout/picture')


def make(): yard(), way(), ladder(), exit(), persimmons(), things(), help()
