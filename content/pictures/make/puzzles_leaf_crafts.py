"""Fallen leaves to lay pictures with. All stand on their stalks, tip up, in the middle of their picture."""
import math, random
from paper import *

# name: tone, half width and height of the picture, right half from the stalk to the tip, where side veins leave the rib
LEAVES = {
    'maple': ('#d2492f', 116, 112, '0,62! 22,58 56,80! 54,54! 100,40! 78,14! 106,-22! 64,-20! 50,-34! 60,-72! 30,-54! 0,-104!', (52, 40, 14)),
    'ginkgo': ('#f0bd3f', 122, 92, '0,44! 34,22 98,10! 112,-24 90,-58 52,-76 18,-74 6,-66 0,-30!', ()),
    'oak': ('#b5713a', 70, 122, '0,94! 16,80 38,72 24,52 52,40 30,18 60,2 34,-20 54,-42 28,-60 28,-86 0,-108', (64, 30, -8, -50)),
    'willow': ('#d9b64a', 30, 134, '0,104! 20,50 21,-20 12,-80 0,-126!', (70, 30, -10, -50)),
    'beech': ('#cf8436', 66, 104, '0,74! 38,50 54,4 38,-48 0,-96!', (48, 22, -6, -36)),
    'linden': ('#e0a83a', 92, 98, '0,46! 24,72 64,64 82,22 62,-30 28,-62 0,-90!', (36, 14, -16)),
    'birch': ('#eccb5c', 76, 86, '0,48! 26,56 58,50! 66,30! 60,24! 58,2! 50,0! 44,-22! 36,-22! 28,-48! 20,-46! 0,-78!', (34, 12, -12)),
    'persimmon': ('#e2673a', 82, 128, '0,88! 42,66 70,10 58,-54 28,-98 0,-120!', (60, 26, -10, -48)),
    'aspen': ('#f4cf57', 78, 84, '0,44! 34,54 66,24 64,-20 34,-54 0,-76!', (30, 6, -20)),
    'rowan': ('#c8503f', 64, 126, None, ()),
    'tallow': ('#b8434a', 72, 90, '0,50! 30,36 62,6 40,-26 14,-58 0,-84!', (32, 10, -14)),
    'chestnut': ('#a8692f', 58, 134, '0,100! 20,84! 20,76! 36,56! 34,48! 46,22! 42,16! 50,-14! 44,-20! 46,-50! 38,-54! 32,-84! 24,-84! 0,-126!', (74, 46, 18, -12, -44)),
}


def whole(half):
    """Both sides; the left one is a little worn."""
    right = [tuple(map(float, p.rstrip('!').split(','))) + (1, ) * p.endswith('!') for p in half.split()]
    dice = random.Random(half)
    left = [(-x * dice.uniform(.93, 1), y + dice.uniform(-2, 2)) + tuple(sharp) for x, y, *sharp in right[-2:0:-1]]
    return cut(right + left)


def blade(p, shape, tone, lift=4):
    p.paper(shape, dark(tone, .16), lift, 2.2)
    return p.flat(shape.grow(-4.5), tone)


def worn(p, tone, seed, points):
    dice = random.Random(seed)
    for x, y in points:
        r = dice.uniform(2.4, 5)
        p.flat(disc(x, y, r, r * .8), dark(tone, .3), .7)


def leaf_of(name, tone, half, veins):
    p = Picture()
    base = 92 if half is None else float(half.split()[0].split(',')[1].rstrip('!'))
    stalk = dark(tone, .34)
    p.line([(0, base - 6), (3, base + 12), (-3, base + 26)], stalk, 6)
    if half is None:  # many small ones along a stalk
        p.line([(0, 96), (0, -80)], stalk, 4)
        for k in range(5):
            for side in (-1, 1):
                y = 72 - k * 33
                blade(p, leaf(0, y, 54 - k * 3, 25, -90 + side * 62), mix(tone, '#e8a23d', k * .13), 2.5)
                x = side * 40
                p.line([(side * 5, y - 3), (x * .8, y - 19)], stalk, 1.6, .5)
        blade(p, leaf(0, -70, 50, 27, -90), mix(tone, '#e8a23d', .6), 2.5).line([(0, -74), (0, -108)], stalk, 1.6, .5)
        return p
    blade(p, whole(half), tone)
    tip = -40 if name == 'ginkgo' else float(half.split()[-1].split(',')[1].rstrip('!')) + 8
    pale = light(tone, .42)
    if name == 'ginkgo':
        for k in range(-5, 6):
            if k: p.line([(k * .8, 34), (k * 8, -6), (k * 17, -58 + abs(k) * 7)], pale, 2, .8)
    elif name == 'maple':
        for x, y in ((48, 68), (88, 36), (92, -16), (50, -58)):
            for side in (-1, 1): p.line([(0, 54), (side * x * .5, y * .45 + 22), (side * x * .92, y)], pale, 2.4, .85)
        p.line([(0, 58), (0, tip)], pale, 3.4)
    else:
        p.line([(0, base - 2), (0, tip)], pale, 3.4)
        reach = max(abs(float(q.split(',')[0])) for q in half.split())
        for y in veins:
            out = reach * (.62 if abs(y) < 40 else .46)
            for side in (-1, 1): p.line([(0, y), (side * out * .5, y - 12), (side * out, y - 24)], pale, 2, .8)
    worn(p, tone, name, [(-18, 18), (14, -18), (8, 36)])
    return p


def make():
    for name, (tone, w, h, half, veins) in LEAVES.items(): leaf_of(name, tone, half, veins).save(f'leaf_crafts/{name}', view=(-w, -h, w, h))

    p = Picture().paper(box(-330, -400, 660, 800, 10), '#fff8e6', 6, 2.4)  # what a picture is laid on
    dice = random.Random(4)
    for _ in range(60):
        x, y = dice.uniform(-310, 280), dice.uniform(-380, 380)
        p.line([(x, y), (x + dice.uniform(8, 22), y + dice.uniform(-5, 5))], '#e9d8b4', 1.6, .7)
    p.flat(cut('-312,262! -200,244 -70,266 60,246 200,268 312,250! 312,382! -312,382!'), '#efdcae')
    p.flat(cut('-312,310! -160,292 10,316 170,296 312,312! 312,382! -312,382!'), '#e6cf98')
    for x in range(-290, 300, 38):
        for a in (-112, -90, -70): p.flat(leaf(x + dice.uniform(-9, 9), dice.uniform(296, 322), 24, 6, a), '#d5b873')
    p.save('leaf_crafts/sheet', view=(-342, -412, 342, 420))

    p = Picture()  # beside the leaf that is being turned
    for side in (-1, 1):
        arc = [(side * 132 * math.cos(a), -132 * math.sin(a)) for a in (-.5, -.2, .1, .4)]
        p.line(arc, '#d9543f', 9, .85)
        x, y = arc[-1 if side > 0 else 0]
        p.flat(cut([(x - 17, y + 6, 1), (x + 17, y + 6, 1), (x - side * 8, y - 22, 1)]).turn(0) if side > 0 else cut([(x - 17, y - 6, 1), (x + 17, y - 6, 1), (x - side * 8, y + 22, 1)]), '#d9543f', .85)
    p.save('leaf_crafts/turn', view=(-160, -160, 160, 160))
    p = Picture()  # to the left of the leaf that can be turned
    p.line([(-166 * math.cos(a), -166 * math.sin(a)) for a in (-.42, -.14, .14, .36)], '#b3946a', 9, .75)
    p.flat(cut([(-20, 8, 1), (18, 10, 1), (2, -25, 1)]).turn(21).move(-152, -66), '#b3946a', .75).save('leaf_crafts/turns', view=(-200, -100, -110, 100))
    Picture().flat(disc(0, 0, 9), '#fffaf0').flat(disc(1, 0, 5.4), '#3a2a2a').save('leaf_crafts/eye')
