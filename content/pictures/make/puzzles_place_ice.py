"""Blocks of river ice, each with something frozen into it, and the floors that they are stacked on."""
import random
from paper import *

ICE = '#bfe3f0'
# name: half width and height, corners from the upper left, clockwise. The colliders in content/puzzles/place_ice follow them.
BLOCKS = {
    'berry': (60, 56, [(-54, -50), (50, -50), (56, -8), (54, 50), (-56, 50)]),
    'feather': (110, 40, [(-98, -34), (94, -34), (106, -6), (104, 34), (-106, 34)]),
    'fish': (92, 50, [(-70, -44), (74, -44), (88, 44), (-88, 44)]),
    'leaf': (66, 62, [(-36, -56), (38, -56), (62, -20), (58, 56), (-56, 56), (-62, -16)]),
    'coin': (78, 38, [(-72, -32), (72, -32), (74, 32), (-74, 32)]),
    'cone': (72, 60, [(-60, -54), (56, -54), (68, 8), (60, 54), (-62, 54), (-68, 0)]),
}


def inside(name):
    p = Picture()
    if name == 'berry':
        p.line([(-2, -30), (6, -10), (-10, 8)], '#7a5a44', 4).line([(6, -10), (18, 6)], '#7a5a44', 4)
        for x, y in ((-14, 14), (18, 12), (2, 28)): p.paper(disc(x, y, 11), '#d9403a', 1, 1.4).flat(disc(x - 3, y - 4, 3), '#ffd9cc')
    elif name == 'feather':
        p.paper(cut('-70,10! -30,-20 40,-16 74,-4! 40,14 -30,18'), '#fffaf0', 1, 1.4).line([(-84, 12), (0, 2), (66, -4)], '#8f9aa8', 2.6)
        for x in range(-44, 50, 16): p.line([(x, 5 - x * .06), (x + 13, -9 - x * .04)], '#c9d2da', 2)
    elif name == 'fish':
        p.paper(cut('-38,2! -62,-16! -56,2 -62,22!'), '#d9683a', 1, 1.4).paper(cut('-42,2! -14,-22 22,-20 50,2 22,22 -14,22'), '#ee8a4c', 1, 1.6)
        for x in (-14, 2, 18): p.line([(x, -10), (x + 5, 1), (x, 12)], '#fbd0a0', 2.4)
        p.flat(disc(34, -4, 5), '#fffaf0').flat(disc(35, -4, 2.6), '#3a2a2a')
    elif name == 'leaf':
        p.paper(leaf(-26, 24, 70, 36, -42), '#d2492f', 1, 1.6).line([(-34, 31), (18, -16)], '#f4b08c', 2.6)
        for k in range(3): p.line([(-12 + k * 11, 11 - k * 10), (-12 + k * 11, -6 - k * 8)], '#f4b08c', 1.8)
    elif name == 'coin':
        p.paper(disc(0, 0, 24), '#d8a441', 1, 1.8).line([(-15, -15), (15, -15), (15, 15), (-15, 15), (-15, -15)], '#b07f2a', 0.1)
        p.paper(box(-8, -8, 16, 16, 1), '#a6cfe0', 0, 1.4)
        for x, y in ((0, -16), (0, 16), (-16, 0), (16, 0)): p.flat(disc(x, y, 3), '#9a6c22')
    else:
        for k in range(5):
            for side in (-1, 0, 1):
                if side or not k % 2: p.paper(disc(side * (17 - abs(k - 2) * 3), -26 + k * 14, 11, 9), mix('#a9713f', '#7d4f2c', k * .2), 1, 1.4)
    return p


def board(p, top, dice):
    """Wood with straw on it; its surface goes from corner to corner."""
    p.paper(cut([(x, y, 1) for x, y in top] + [(top[-1][0], 70, 1), (top[0][0], 70, 1)]), '#a9764a', 5, 2.4)
    for y in (26, 48): p.line([(top[0][0] + 10, y), (top[-1][0] - 10, y)], '#8a5c38', 3)
    for a, b in zip(top, top[1:]):
        if a[0] == b[0]: continue
        for k in range(int((b[0] - a[0]) / 13)):
            t = (k + .5) / ((b[0] - a[0]) / 13)
            x, y = a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t
            p.line([(x - dice.uniform(6, 16), y + dice.uniform(3, 9)), (x + dice.uniform(6, 16), y + dice.uniform(2, 8))], mix('#e6c479', '#c99c50', dice.random()), 3.4)


def make():
    for name, (w, h, corners) in BLOCKS.items():
        dice = random.Random(name)
        shape = cut([(x, y, 1) for x, y in corners])
        p = Picture().paper(shape, ICE, 4, 3)
        p.flat(shape.grow(-9), light(ICE, .35))
        left, top, right, bottom = shape.box()
        p.add(inside(name))
        p.flat(shape.grow(-2), '#cfeaf4', .34)  # the ice in front of it
        for _ in range(3):
            x, y = dice.uniform(left + 24, right - 30), dice.uniform(top + 16, bottom - 18)
            p.line([(x, y), (x + dice.uniform(8, 20), y - dice.uniform(6, 14))], '#ffffff', 2.4, .8)
        for _ in range(5): p.flat(disc(dice.uniform(left + 18, right - 18), dice.uniform(top + 12, bottom - 12), dice.uniform(1.6, 3.4)), '#ffffff', .8)
        p.line([(corners[0][0] + 9, top + 9), (corners[1][0] - 12, top + 9)], '#ffffff', 3.4, .9)
        p.save(f'place_ice/{name}', view=(-w, -h, w, h))

    p = Picture().paper(box(-375, -375, 750, 750), '#50607e', 0, 0)  # the cellar
    dice = random.Random(2)
    for row in range(11):
        for k in range(-1, 8):
            x = -375 + k * 108 + (row % 2) * 54
            stone = box(max(x, -371) + 3, -375 + row * 69 + 3, min(102, 368 - max(x, -371)) - (max(x, -371) - x if x < -371 else 0), 63, 9)
            if min(x + 102, 368) - max(x, -371) > 20: p.flat(stone, mix('#5a6b8a', '#66779a', dice.random()))
    p.flat(cut('-375,-375! 375,-375! 375,-270! 200,-322 0,-336 -200,-322 -375,-270!'), '#3d4a66', .5)
    for x in (-300, 300):
        p.line([(x, -375), (x, -296)], '#c9a878', 4).paper(disc(x, -262, 30, 36), '#e0533d', 3, 2).flat(disc(x, -262, 17, 30), '#f6b04c', .8)
        p.paper(box(x - 14, -302, 28, 8, 2), '#c98a42', 1, 1).paper(box(x - 14, -228, 28, 8, 2), '#c98a42', 1, 1)
        p.flat(disc(x, -262, 92), '#ffd98a', .1).flat(disc(x, -262, 60), '#ffd98a', .1)
    p.save('place_ice/cellar', view=(-375, -375, 375, 375))

    floors = {
        'flat': [[(-240, 0), (240, 0)]],
        'left': [[(-250, 0), (-10, 0)]],
        'posts': [[(55, 0), (115, 0)], [(195, 0), (255, 0)]],
        'stepped': [[(-250, -50), (-20, -50), (-20, 0), (250, 0)]],
        'tilted': [[(26, -11), (256, 11)]]}
    for name, boards in floors.items():
        p = Picture()
        for top in boards: board(p, top, dice)
        p.save(f'place_ice/{name}', view=(-260, -60, 260, 80))
    Picture().paper(disc(0, 0, 12, 20), '#8fd0e8', 1, 1).save('place_ice/drop')
