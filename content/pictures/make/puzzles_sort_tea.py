"""New tea: stamped bricks in many greens, wrapped in paper, and the lacquered tin into which they are packed. A cell is
200 wide."""
import math, random
from paper import *
from spring_plants import blossom
from ui_kit import CREAM, GOLD

CELL = (-100, -100, 100, 100)
LACQUER, PAPER, BAMBOO, WOOD = '#b5473a', '#f6ead0', '#dcbf84', '#a8764c'
TEAS = ('#8fbb4a', '#3f8a63', '#c3b245', '#2f6672', '#a9d08c', '#71803a', '#5cab9e', '#4e7f36')


# ---- stamps: each kind of tea is known by its mark as well as by its green ---------------------------------------------

def two_leaves(p, tone):
    for x, y, long, wide, turn in ((0, 44, 92, 40, -124), (0, 44, 92, 40, -56), (0, 40, 96, 30, -90)): p.paper(leaf(x, y, long, wide, turn), tone, 3, 2)


def mountains(p, tone):
    p.paper(cut('-58,40! -18,-38! 6,2! 22,-18! 58,40!'), tone, 3, 2).flat(disc(36, -36, 12), tone)


def sun(p, tone):
    p.paper(disc(0, 0, 25), tone, 3, 2)
    for i in range(8): p.paper(leaf(34 * math.cos(i * math.pi / 4), 34 * math.sin(i * math.pi / 4), 24, 13, i * 45, 0), tone, 2, 1.4)


def waves(p, tone):
    for y in (-30, 0, 30): p.line([(x, y + 9 * math.sin((x + y) * .075)) for x in range(-54, 55, 9)], tone, 11)


def flower(p, tone):
    blossom(p, 0, 0, 56, tone, '#fff1ef', -math.pi / 2, 2)


def bamboo(p, tone):
    for x, top, low in ((-30, -50, 48), (4, -56, 50)):
        for y in range(top, low, 34): p.paper(box(x - 7, y, 14, 30, 4), tone, 2, 1.4)
    for x, y, turn in ((10, -32, -24), (10, -20, 24), (10, 14, -18), (10, 24, 28)): p.paper(leaf(x, y, 48, 15, turn), tone, 2, 1.4)


def cloud(p, tone):
    p.paper(cut('-40,28! -62,20 -56,-4 -40,-6! -40,-30 -12,-42 8,-24! 26,-38 50,-22 42,-2! 62,2 60,28 40,28!'), tone, 3, 2)


def gourd(p, tone):
    p.paper(cut('-8,-54! 8,-54! 12,-42 24,-28 14,-8 40,16 28,48 0,54 -28,48 -40,16 -14,-8 -24,-28 -12,-42'), tone, 3, 2)


STAMPS = (two_leaves, mountains, sun, waves, flower, bamboo, cloud, gourd)


def teas():
    dice = random.Random(8)
    for i, (tone, stamp) in enumerate(zip(TEAS, STAMPS), 1):
        p = Picture().paper(box(-90, -90, 180, 180, 26), dark(tone, .16), 5, 0).paper(box(-90, -92, 180, 176, 26), tone, 0, 3.5)
        for _ in range(26):  # pressed leaves
            x, y = dice.uniform(-76, 70), dice.uniform(-74, 68)
            p.flat(leaf(x, y, dice.uniform(9, 17), 4.5, dice.uniform(0, 360), 0), dice.choice((dark(tone, .13), light(tone, .16))), .8)
        p.flat(disc(0, -3, 69), dark(tone, .1)).flat(disc(0, -1, 67), light(tone, .1))
        stamp(p, light(tone, .72))
        p.save(f'sort_tea/tea-{i}', view=CELL)


# ---- the tin ---------------------------------------------------------------------------------------------------------

def tin():
    p = Picture().paper(box(-110, -110, 220, 220, 24), dark(LACQUER, .22), 11, 2.5, .05).paper(box(-110, -112, 220, 216, 24), LACQUER, 0, 3)
    p.flat(box(-99, -101, 198, 196, 17), GOLD).flat(box(-96, -98, 192, 190, 15), LACQUER)
    p.flat(box(-84, -86, 168, 170, 9), dark(LACQUER, .5)).flat(box(-84, -78, 168, 162, 9), dark(PAPER, .16))
    p.save('sort_tea/tin', view=(-124, -124, 124, 124), border=58)
    for name, tone in (('slot-1', PAPER), ('slot-2', mix(PAPER, '#dcc79b', .42)), ('slot-filled', '#e2cda2')):
        p = Picture().flat(box(-98, -98, 196, 196, 12), dark(tone, .1)).flat(box(-98, -95, 196, 193, 12), tone)
        if name != 'slot-filled':  # paper has folds
            p.line([(-60, 72), (-8, 20)], light(tone, .6), 5).line([(24, -40), (70, -82)], dark(tone, .05), 5)
        p.save(f'sort_tea/{name}', view=CELL)
    Picture().flat(box(-100, -100, 200, 200), '#e6cf9f').save('sort_tea/wrap', view=CELL)
    ring = [(-88, -88, 1), (88, -88, 1), (88, 88, 1), (-88, 88, 1), (-88, -88, 1)]
    Picture().line(ring, '#fffdf2', 22).line(ring, GOLD, 11).save('sort_tea/chosen', view=CELL)


def lid():
    p = Picture().paper(box(-114, -116, 228, 226, 26), dark(LACQUER, .2), 12, 2.5, .05).paper(box(-114, -118, 228, 220, 26), light(LACQUER, .06), 0, 3.5)
    p.flat(box(-100, -104, 200, 192, 17), GOLD).flat(box(-96.5, -100.5, 193, 185, 14.5), light(LACQUER, .06))
    for sx in (-1, 1):
        for sy in (-1, 1):  # a plate on each corner
            p.flat(cut([(sx * x, sy * y - 8, 1) for x, y in ((97, 92), (58, 92))] + [(sx * 70, sy * 68 - 8)] + [(sx * 97, sy * 56 - 8, 1)]), GOLD)
    p.save('sort_tea/lid', view=(-128, -128, 128, 128), border=62)
    p = Picture().paper(disc(0, 0, 66), GOLD, 5, 2).paper(disc(0, 0, 59), CREAM, 0, 2).save('sort_tea/label', view=(-76, -76, 76, 76))


def fillers():
    """What lies in the tin already."""
    p = Picture().paper(cut('-22,-58! 22,-58! 26,-42! 56,-14 50,40 30,62! -30,62! -50,40 -56,-14 -26,-42!'), '#f4f3ee', 6, 3)
    p.flat(cut('-54,-2! 54,-2! 52,26! -52,26!'), '#5a83b5', .9)
    for x in (-32, 0, 32): p.flat(disc(x, 12, 8), '#f4f3ee')
    p.paper(box(-27, -72, 54, 18, 8), LACQUER, 3, 2).save('sort_tea/jar', view=CELL)
    p = Picture().paper(cut('-62,-26! 62,-26! 50,30 22,52! -22,52! -50,30'), '#e8efe6', 6, 3).paper(disc(0, -26, 62, 19), '#f8faf2', 0, 2.5)
    p.flat(disc(0, -24, 52, 13), '#a8bf56').flat(leaf(-24, -24, 38, 12, 8), '#6c8f3c').save('sort_tea/cup', view=CELL)
    p = Picture()
    for x, y, r, tone in ((-30, -26, 42, '#f7b7bf'), (34, -8, 40, '#fbd4d6'), (-12, 38, 40, '#f39fae')): blossom(p, x, y, r, tone, '#d9607a', x, 3)
    p.save('sort_tea/blossoms', view=CELL)


def mat():
    """Bamboo, tied with red thread and hemmed on both sides: the table on which tea is packed."""
    p = Picture().paper(box(-330, -270, 660, 540, 14), dark(BAMBOO, .22), 7, 0)
    for i in range(15):
        y = -261 + i * 35
        p.flat(box(-324, y, 648, 32, 3), mix(BAMBOO, '#c9a765', (i * 5 % 7) / 9)).flat(box(-324, y, 648, 7, 3), light(BAMBOO, .3))
        for x in (-200 + i * 37 % 120, 90 + i * 53 % 150): p.line([(x, y + 6), (x, y + 27)], dark(BAMBOO, .18), 3)
    for x in (-262, 262): p.line([(x, -258), (x, 258)], dark(LACQUER, .1), 7).line([(x - 1, -258), (x - 1, 258)], light(LACQUER, .2), 3)
    for x in (-330, 302): p.paper(box(x, -270, 28, 540, 9), dark(LACQUER, .06), 3, 2)
    p.save('sort_tea/mat')


# ---- what explains it ------------------------------------------------------------------------------------------------

def packed(p, x, y, rows, size):
    """A tin of that map, from its upper left corner: letters are bricks, "." is a free slot."""
    w, h = len(rows[0]) * size, len(rows) * size
    for grow, tone in ((24, dark(LACQUER, .22)), (22, LACQUER), (13, GOLD), (11, LACQUER), (3, dark(LACQUER, .5))):
        edge = box(x - grow, y - grow, w + 2 * grow, h + 2 * grow, 6 + grow / 2)
        p.paper(edge, tone, 8, 0) if grow == 24 else p.flat(edge, tone)
    for r, row in enumerate(rows):
        for c, mark in enumerate(row):
            at = x + (c + .5) * size, y + (r + .5) * size, size / 200
            p.add(drawn[f'sort_tea/slot-{1 + (r + c) % 2}'], *at)
            if mark == '#': p.add(drawn['sort_tea/jar'], *at)
            if mark.isalpha(): brick(p, at[0], at[1], ['.'], mark, size)
    return p


def brick(p, x, y, cells, mark, size):
    """Cells as a text for each row; (x, y) is the middle of the first."""
    places = [(x + c * size, y + r * size, size / 200) for r, row in enumerate(cells) for c, cell in enumerate(row) if cell == '.']
    for at in places: p.shadow(box(at[0] - size / 2, at[1] - size / 2, size, size, 2), 5, .05)
    for at in places: p.add(drawn['sort_tea/wrap'], *at)
    for at in places: p.add(drawn[f'sort_tea/tea-{ord(mark) - 96}'], *at)
    return p


def scenes():
    p = packed(Picture(), -120, -80, ('b#a', 'bba'), 80)
    p.save('sort_tea/picture', view=(-152, -152, 152, 152))
    p = packed(Picture(), -420, -126, ('cch', 'c..', 'cc.'), 84)
    brick(p, -112, -42, ('..', ' .'), 'f', 84)
    packed(p, 156, -126, ('cch', 'cff', 'ccf'), 84)
    p.save('sort_tea/help', view=(-450, -160, 450, 160))


def boxes():
    """The merchant's boxes by the river: two are tied, one is open."""
    p = Picture()
    for x, y, w, h, tone in ((-92, 0, 124, 74, WOOD), (40, 0, 118, 68, light(WOOD, .14)), (-72, -74, 100, 62, LACQUER)):
        p.paper(box(x - w / 2, y - h, w, h, 5), dark(tone, .1), 6, 2.4).flat(box(x - w / 2 + 5, y - h + 5, w - 10, 15, 3), light(tone, .2))
        if x < 0: p.line([(x, y - h + 2), (x, y - 3)], GOLD, 7).paper(disc(x, y - h / 2 + 4, 16), PAPER, 2, 1.4).flat(leaf(x - 3, y - h / 2 + 14, 22, 9, -70), TEAS[1])
    for i, (x, y) in enumerate(((6, -64), (40, -66), (74, -64), (22, -76), (58, -78))):
        p.paper(box(x - 16, y - 18, 33, 30, 5), TEAS[(i * 3) % 7], 3, 1.8).flat(disc(x, y - 3, 8), light(TEAS[(i * 3) % 7], .6))
    p.paper(box(-19, -52, 118, 52, 4), light(WOOD, .14), 4, 2.4).line([(-10, -26), (90, -26)], dark(WOOD, .12), 3)
    p.save('sort_tea/boxes', foot=True)


def make(): teas(), tin(), lid(), fillers(), mat(), scenes(), boxes()
