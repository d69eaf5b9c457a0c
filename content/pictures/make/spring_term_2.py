"""Rain Water: what the river has left on its bank, and old wood on which mushrooms grow."""
import random
from paper import *
from spring_animals import eye

COPPER, BARK, MOSS = '#ee9a6c', '#8a6248', '#93b662'


def bank():
    """Pebbles as round and red as the carp's scale, and one that has legs."""
    for i, (rx, ry, tone) in enumerate(((25, 19, COPPER), (21, 18, '#e0875a'), (28, 18, '#f3ad80'), (19, 15, '#d67a50')), 1):
        p = Picture().paper(disc(0, 0, rx, ry), tone, 3, 2).flat(disc(-rx * .3, -ry * .35, rx * .36, ry * .26), light(tone, .45))
        p.line([(-rx * .5, ry * .3), (0, ry * .5), (rx * .55, ry * .2)], dark(tone, .12), 2).save(f'spring/pebble-{i}')
    p = Picture()
    for side in (-1, 1):
        for k, (x, y) in enumerate(((34, 4), (33, 13), (28, 20))): p.line([(side * 16, 4 + k * 4), (side * x, y - 6), (side * (x + 4), y + 4)], '#a8603c', 4)
        p.line([(side * 15, -6), (side * 27, -16)], '#c4714a', 6).paper(cut([(side * 22, -15, 1), (side * 28, -32), (side * 40, -30, 1), (side * 33, -24, 1), (side * 41, -18, 1), (side * 30, -11)]), '#d98558', 2, 1.4)
    p.paper(disc(0, 0, 24, 17), COPPER, 3, 2).flat(disc(-7, -5, 9, 5), light(COPPER, .45))
    for x in (-8, 8): p.line([(x, -12), (x, -21)], '#a8603c', 3), eye(p, x, -23, 4)
    p.save('spring/crab')


def rings(p, x, y, rx, ry):
    p.paper(disc(x, y, rx, ry), '#d9b083', 2.4, 1.8)
    for k in (.68, .38): p.line([(x + rx * k * a, y + ry * k * b) for a, b in ((-1, 0), (0, -1), (1, 0), (0, 1), (-.9, .2))], '#b5845c', 2)


def old_wood():
    """Moss and bracket fungi, as brown as what grows between them."""
    def brackets(p, places):
        for x, y, r in places: p.paper(cut([(x - r, y, 1), (x - r * .6, y - r * .6), (x + r * .6, y - r * .6), (x + r, y, 1), (x, y + r * .22)]), '#b98258', 2, 1.5).line([(x - r * .7, y - 1), (x, y - r * .28), (x + r * .7, y - 1)], '#dcb288', 2)
    p = Picture().paper(cut('-58,2! -46,-20 -42,-62 -44,-74! 44,-74! 42,-60 46,-20 62,2!'), BARK, 5, 2.4)
    for x in (-28, -8, 14, 32): p.line([(x, -60), (x + 3, -30), (x - 2, -6)], dark(BARK, .18), 3)
    rings(p, 0, -74, 44, 13), brackets(p, ((-38, -34, 15), (40, -46, 13)))
    p.paper(cut('-64,2! -54,-16 -36,-10 -22,-20 -10,-4 -8,2!'), MOSS, 2, 1.5).save('spring/old-stump', foot=True)
    p = Picture().paper(cut('-92,0! -98,-22 -88,-46 70,-50 84,-26 74,0!'), BARK, 5, 2.4)
    for y in (-36, -24, -11): p.line([(-62, y), (-14, y - 3), (48, y)], dark(BARK, .18), 3)
    rings(p, -88, -23, 14, 23), brackets(p, ((18, -14, 15), (56, -24, 13)))
    p.paper(cut('-66,-45! -50,-60 -28,-53 -8,-62 14,-48! -20,-38 -50,-36'), MOSS, 2, 1.5).save('spring/old-log', foot=True)
    p = Picture().paper(cut('-96,2! -70,-26 -20,-34 30,-30 60,-52 96,-66! 86,-44 60,-18 30,2!'), dark(BARK, .08), 4, 2.2).line([(6, -30), (-6, -58), (-26, -72)], dark(BARK, .08), 9)
    p.line([(-60, -13), (-10, -20), (34, -14), (66, -38)], dark(BARK, .26), 3)
    brackets(p, ((-44, -12, 14), (44, -26, 12))), p.paper(cut('-30,-29! -14,-42 8,-38 26,-28! 0,-20'), MOSS, 2, 1.5).save('spring/old-branch', foot=True)


def make(): bank(), old_wood()
