"""A bed of bushes, seen from in front: a twig, an azalea, and one that the gardener has clipped into a rabbit. A cell is
200 wide."""
import math, random
from paper import *
from spring_plants import blossom

CELL = (-100, -100, 100, 100)
EARTH, GRASS, LEAF, PINK, GLOW = '#c79a6b', '#a9cc74', '#6fac4b', '#f08fa6', '#fff2b0'


def twig(p, tone):
    p.flat(disc(2, 66, 44, 11), dark(EARTH, .3), .5)
    p.line([(0, 66), (-3, 20), (3, -34)], dark('#8a5f43', .05), 9).line([(-2, 34), (-26, 4)], '#8a5f43', 7).line([(0, 14), (26, -14)], '#8a5f43', 7)
    for x, y, turn, long in ((3, -32, -92, 46), (0, -20, -150, 42), (5, -18, -34, 42), (-25, 5, -168, 40), (-25, 5, -104, 38), (25, -13, -12, 40),
                             (25, -13, -74, 36), (-1, 36, 168, 30), (-1, 40, 14, 32)):
        p.paper(leaf(x, y, long, 21, turn, .08), light(tone, .1 + (turn % 5) * .05), 3, 1.8)


def bush(p, tone):
    p.flat(disc(4, 70, 74, 14), dark(EARTH, .3), .5)
    for x, y, rx, ry, shade, seed in ((-30, 28, 52, 42, .16, 2), (34, 26, 50, 42, .08, 5), (0, -14, 62, 54, 0, 9)):
        p.paper(puff(x, y, rx, ry, 10, .12, seed), dark(tone, shade), 5, 2.2)
        p.flat(puff(x - 8, y - 10, rx * .66, ry * .6, 8, .12, seed + 20), light(tone, .16), .8)
    for x, y, r, shade in ((-30, -22, 17, .1), (20, -38, 16, .3), (38, 0, 18, 0), (-2, 6, 19, .2), (-48, 22, 16, .3), (6, 42, 17, 0), (52, 36, 14, .25), (-22, 50, 13, .1)):
        blossom(p, x, y, r, light(PINK, shade), '#c94f74', x, 1.5)


def rabbit(p, tone):
    p.flat(disc(4, 74, 70, 13), dark(EARTH, .3), .5)
    clip = lambda x, y, rx, ry, shade, seed, lobes=13: p.paper(puff(x, y, rx, ry, lobes, .055, seed), dark(tone, shade), 5, 2.4)
    clip(52, 46, 17, 16, 0, 3, 8)                                                       # tail
    for x, turn, shade in ((2, 15, .12), (-26, -10, .02)):                              # ears
        p.paper(puff(0, 0, 13, 34, 11, .05, 6).turn(turn).move(x, -60), dark(tone, shade), 4, 2.2)
        p.flat(disc(0, 0, 5.5, 22).turn(turn).move(x - 1, -57), light(PINK, .25), .9)
    clip(14, 36, 46, 40, .05, 4)                                                        # body
    p.flat(puff(6, 24, 30, 22, 9, .08, 30), light(tone, .16), .7)
    clip(-18, -12, 36, 32, 0, 8)                                                        # head
    p.flat(puff(-24, -22, 23, 15, 8, .08, 31), light(tone, .2), .7)
    clip(-14, 62, 20, 13, 0, 11, 9)                                                     # paw
    p.flat(disc(-30, -14, 5.4), '#3d2b33').flat(disc(-31.5, -16, 1.8), '#ffffff')
    p.flat(cut('-54,-4! -44,-6! -49,2!'), '#e2708d')
    for x, y, r in ((30, 22, 11), (40, 48, 10), (12, 50, 10)): blossom(p, x, y, r, light(PINK, .15), '#c94f74', x, 1)


PLANTS = dict(twig=twig, bush=bush, rabbit=rabbit)


def plants():
    for name, plant in PLANTS.items():
        p = Picture()
        plant(p, LEAF)
        p.save(f'merge_plant/{name}', view=CELL)
        glow = Picture()
        for r, shade in ((94, .22), (80, .3), (64, .4)): glow.flat(disc(0, 6, r), GLOW, shade)
        plant(glow, '#93c956')
        glow.save(f'merge_plant/{name}-lit', view=CELL)


def outline(name):
    """What is still missing: its shape in one pale tone."""
    p = Picture()
    for shape, style, width, open in drawn[f'merge_plant/{name}'].parts[1:]:
        if not open and 'fill-opacity' not in style: p.flat(shape.grow(1), '#cdbb98')
    p.save(f'merge_plant/{name}-wanted', view=CELL)


def ground():
    dice = random.Random(5)
    for name, tone in (('earth', EARTH), ('earth-lit', mix(EARTH, '#f3d98a', .6))):
        p = Picture().flat(cut('-84,-93 0,-96 84,-92 94,-70 96,0 93,72 84,92 0,96 -82,93 -95,74 -96,0 -93,-74'), dark(tone, .16))
        p.flat(cut('-84,-87 0,-90 84,-86 92,-66 93,0 91,70 82,89 0,92 -80,90 -92,72 -93,0 -91,-68'), tone)
        for y in (-52, -10, 32): p.line([(-70, y + 3), (-24, y - 4), (26, y + 4), (70, y - 2)], dark(tone, .1), 7)
        for _ in range(8):
            x, y = dice.uniform(-76, 76), dice.uniform(-76, 76)
            p.flat(disc(x, y, dice.uniform(3, 6), dice.uniform(2, 4)), light(tone, .3), .7)
        p.save(f'merge_plant/{name}', view=CELL)


def bed():
    """Grass around the bed, with a low fence of bent bamboo."""
    p, dice = Picture().paper(box(-360, -360, 720, 720, 46), GRASS, 8, 3, .05).flat(box(-330, -330, 660, 660, 30), dark(GRASS, .1)), random.Random(12)
    p.flat(box(-326, -322, 652, 652, 28), dark(EARTH, .12))
    for side in range(4):
        for i in range(12):
            at = -318 + i * 54
            arc = [(at, -326), (at + 8, -344), (at + 27, -352), (at + 46, -344), (at + 54, -326)]
            turned = [[(x, y), (-y, x), (-x, -y), (y, -x)][side] for x, y in arc]
            p.line([(x + 2, y + 3) for x, y in turned], SHADOW, 7, .14).line(turned, '#e3c77e', 6)
    for _ in range(34):
        side, along = dice.randrange(4), dice.uniform(-345, 345)
        x, y = [(along, -351), (351, along), (along, 351), (-351, along)][side]
        blossom(p, x, y, dice.uniform(5, 8), dice.choice(('#ffffff', '#fff0b3', '#fbd0d8')), '#efb83e', x)
    p.save('merge_plant/bed', view=(-376, -376, 376, 376))


def place():
    """Where a wanted plant will stand: a card, and the pot in front of the plant."""
    Picture().paper(box(-96, -96, 192, 192, 30), '#e9d6b0', 5, 2.4).flat(box(-85, -84, 170, 170, 23), '#f8edd4').save('merge_plant/place', view=(-104, -104, 104, 104))
    p = Picture().paper(cut('-56,52! 56,52! 46,92! -46,92!'), '#b9644b', 4, 2).paper(box(-63, 42, 126, 17, 6), '#cf7b5c', 2, 2)
    p.save('merge_plant/pot', view=CELL)
    Picture().paper(leaf(-20, 0, 40, 18, 0, .08), light(LEAF, .15), 2, 1.2).save('merge_plant/clipping', view=(-26, -18, 26, 18))


def row(p, x, y, size, cells, lit=()):
    for i, cell in enumerate(cells):
        at = x + i * size, y, size / 200
        p.add(drawn['merge_plant/earth-lit' if i in lit else 'merge_plant/earth'], *at)
        if cell: p.add(drawn[f'merge_plant/{cell}'], *at)


def scenes():
    p = Picture().paper(box(-138, -138, 276, 276, 20), GRASS, 6, 2.4).flat(box(-124, -124, 248, 248, 12), dark(EARTH, .12))
    row(p, -60, -60, 120, ('twig', 'twig'))
    row(p, -60, 60, 120, ('bush', 'rabbit'))
    p.save('merge_plant/picture')
    p = Picture()
    for x, y, size, cells, lit in ((-410, -205, 90, ('twig', 'twig', None, 'twig'), (2, )), (50, -205, 90, (None, None, 'bush', None), ()),
                                   (-410, -91, 90, ('bush', 'bush', None, 'bush'), (2, )), (50, -91, 90, (None, None, 'rabbit', None), ()),
                                   (-410, 23, 72, ('twig', 'twig', None, 'twig', 'twig'), (2, )), (50, 23, 72, (None, None, 'bush', None, None), ()),  # one too many
                                   (-410, 137, 90, ('twig', None, None, 'twig'), ())):  # two are too few
        p.paper(box(x - 4, y - 52, 368, 104, 14), dark(EARTH, .12), 4, 1)
        row(p, x + size / 2, y, size, cells, lit)
    p.save('merge_plant/help', view=(-430, -270, 430, 200))
    for name, grown in (('sapling', 'twig'), ('wild', 'bush'), ('clipped', 'rabbit')):  # as they stand in the garden
        p, standing = Picture(), Picture()
        standing.parts = drawn[f'merge_plant/{grown}'].parts[1:]  # a scene lays its own shadow
        p.add(standing, 0, -72).save(f'merge_plant/{name}', foot=True)


def make():
    plants(), outline('bush'), outline('rabbit'), ground(), bed(), place(), scenes()
