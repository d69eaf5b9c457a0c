"""A kitchen with its shelf, and the crockery that has been put back in a hurry."""
from paper import *
from ui_kit import INK, GOLD

WOOD = '#b9855a'
GLAZES = {1: ('#7fb0cf', '#f2f6f5'), 2: ('#e08a5c', '#fbe9cc')}


def bowl(glaze, rim):
    p = Picture().paper(box(-24, -12, 48, 13, 4), dark(glaze, .15), 2, 1.4)
    p.paper(cut('-72,-84! 72,-84! 62,-34 30,-10! -30,-10! -62,-34'), glaze, 4, 2.2).flat(cut('22,-14 52,-36 62,-80! 44,-80! 34,-40'), dark(glaze, .14))
    p.paper(disc(0, -84, 72, 13), rim, 1.5, 1.6).flat(disc(0, -83, 60, 8), dark(rim, .12))
    for x in (-36, 0, 36): p.flat(disc(x, -48, 8), rim, .85).flat(disc(x, -48, 4), glaze)
    return p


def cup(glaze, rim):
    p = Picture().line([(36, -62), (66, -58), (60, -30), (34, -28)], dark(glaze, .1), 10)
    p.paper(cut('-42,-92! 42,-92! 38,-20 28,0! -28,0! -38,-20'), glaze, 4, 2.2).flat(cut('14,-4 28,-18 34,-88! 20,-88!'), dark(glaze, .14))
    p.paper(disc(0, -92, 42, 9), rim, 1.5, 1.6).flat(disc(0, -91, 33, 5), dark(rim, .12))
    return p.line([(-36, -62), (36, -62)], rim, 6).line([(-34, -48), (34, -48)], rim, 3)


def plate(glaze, rim):
    """On its edge, as plates stand on shelves."""
    p = Picture().paper(disc(0, -76, 76), glaze, 4, 2.4).flat(disc(0, -76, 60), rim).flat(disc(0, -76, 54), light(glaze, .55))
    for k in range(5): p.paper(leaf(0, -76, 38, 20, k * 72 - 90, 0), glaze, 1, 1)
    return p.flat(disc(0, -76, 9), GOLD)


def pot(glaze, rim):
    p = Picture().line([(50, -76), (84, -72), (80, -30), (48, -26)], dark(glaze, .1), 11)
    p.paper(cut('-48,-40! -84,-84 -94,-80! -76,-40 -46,-14!'), dark(glaze, .06), 3, 2)
    p.paper(cut('-40,-98 40,-98 66,-56 50,-8 30,0! -30,0! -50,-8 -66,-56'), glaze, 4, 2.2).flat(cut('24,-6 46,-20 58,-56 42,-90 50,-56 38,-20'), dark(glaze, .16))
    p.paper(cut('-36,-98! -20,-114 20,-114 36,-98!'), rim, 2, 1.6).paper(disc(0, -120, 10), glaze, 2, 1.4)
    return p.flat(disc(0, -52, 22), rim, .9).flat(disc(0, -52, 13), glaze)


THINGS = (('bowl', bowl, -220, 210), ('cup', cup, 220, 210), ('plate', plate, -220, 430), ('pot', pot, 220, 430))


def shelf():
    p = Picture()
    for s in (-1, 1): p.paper(box(s * 452 - 19, -4, 38, 520, 8), dark(WOOD, .2), 6, 2.6)
    p.paper(box(-440, 12, 880, 440, 6), light(WOOD, .32), 3, 2)
    for y in range(46, 440, 44): p.line([(-434, y), (434, y)], light(WOOD, .18), 3)
    for y in (198, 418):
        p.flat(box(-436, y - 176, 872, 16), dark(WOOD, .2), .16).paper(box(-11, y - 176, 22, 190, 3), WOOD, 4, 2)
        p.paper(box(-456, y, 912, 56, 8), WOOD, 7, 3).flat(box(-452, y + 3, 904, 10, 4), light(WOOD, .4))
    p.paper(cut('-486,-22! 486,-22! 468,18! -468,18!'), WOOD, 7, 3).flat(cut('-484,-18! 484,-18! 481,-10! -481,-10!'), light(WOOD, .4))
    for name, draw, x, y in THINGS:  # a tag tells what stands above it
        p.paper(box(x - 62, y - 6, 124, 52, 8), '#fbeed2', 3, 1.8)
        shade = draw('#a8886c', '#cdb496')
        for dx in (-28, 28): p.add(shade, x + dx, y + 40, .26 if name in ('plate', 'pot') else .34)
    p.save('classify/shelf', joint=(0, 0))


def room():
    """A plastered wall with two windows, and a floor of boards."""
    p = Picture().flat(box(-1000, -410, 2000, 820), '#f3e2c2')
    for x in (-560, 560):
        p.paper(box(x - 96, -230, 192, 230, 6), dark(WOOD, .12), 4, 2.4).flat(box(x - 82, -216, 164, 202), '#a9b8dc')
        p.flat(cut([(x - 82, -70), (x - 30, -92), (x + 30, -74), (x + 82, -96), (x + 82, -14, 1), (x - 82, -14, 1)]), '#f4f7fd')
        for dx in (-41, 0, 41): p.line([(x + dx, -216), (x + dx, -14)], dark(WOOD, .12), 5)
        for y in (-166, -64): p.line([(x - 82, y), (x + 82, y)], dark(WOOD, .12), 5)
        p.paper(box(x - 110, -4, 220, 16, 4), WOOD, 4, 2)
    p.paper(box(-1010, 126, 2020, 300), '#cda277', 0, 2).paper(box(-1010, 112, 2020, 22), dark(WOOD, .1), 5, 2)
    for y in (190, 258, 336): p.line([(-1000, y), (1000, y)], '#b98d64', 3)
    for x, y in ((-700, 134), (-180, 134), (420, 134), (-420, 190), (240, 190), (800, 190), (-760, 258), (-60, 258), (560, 258)):
        p.line([(x, y), (x, {134: 190, 190: 258, 258: 336}[y])], '#b98d64', 3)
    p.save('classify/room', view=(-1000, -410, 1000, 410))


def make():
    for name, draw, _, _ in THINGS:
        for i, (glaze, rim) in GLAZES.items(): draw(glaze, rim).save(f'classify/{name}-{i}', foot=True)
    shelf(), room()
