"""Spring rain: dark clouds, a bolt, the pond before the rain, and what the sky shows after it."""
import math, random
from paper import *
from spring_land import POND, pond_stones, pond_water

STORM = ('#8f97ad', '#7b839c', '#6a728d', '#9aa2b6')


def storm_cloud(lobes, curls, foot, seed=1):
    """Round heads on a flat dark foot, with curls cut into some of them."""
    p = Picture()
    for i, (x, y, r) in enumerate(lobes): p.paper(disc(x, y, r), STORM[(i + seed) % 4], 5, 2, .05)
    left, right = foot
    p.paper(box(left, 4, right - left, 32, 16), '#626a86', 6, 2, .05)
    p.paper(box(left + 46, 26, right - left - 70, 22, 11), '#545c79', 4, 1.6, .05)
    for x, y, r in curls:
        spiral = [(x + r * (1 - t / 15) * math.cos(t * .62 + 2.6), y + r * (1 - t / 15) * math.sin(t * .62 + 2.6))
                  for t in range(13)]
        p.line(spiral, '#c3c9d8', 4)
    return p


def bolt(outline):
    shape = cut(outline)
    return Picture().flat(shape.grow(16), '#fff3c4', .16).flat(shape.grow(8), '#fff3c4', .3).paper(
        shape, '#ffe58a', 0, 3).flat(shape.grow(-7), '#fffdf0')


def raindrop(p, x, y, size, tone='#7db8dc'):
    drop = cut([(0, -34, 1), (17, 2), (0, 20), (-17, 2)]).scale(size).move(x, y)
    return p.paper(drop, tone, 2.5, 1.6).flat(disc(x - 5 * size, y + 4 * size, 4 * size, 6 * size), '#e3f3fb', .9)


def low_pond():
    """Before the rain: the same bank, but earth where water was. What water is left lies on the earth, and grows."""
    whole = next(p for p in saved if p['name'] == 'spring/pond')
    x, y, w, h = whole['middle'][0] * 100, -whole['middle'][1] * 100, whole['width'] * 100, whole['height'] * 100
    view = tuple(round(side) for side in (x - w / 2, y - h / 2, x + w / 2, y + h / 2))

    bed = Picture().flat(POND.scale(.955, .92), '#a98d63').flat(POND.scale(.92, .85).move(2, 6), '#b89b70')
    bed.flat(POND.scale(.74, .64).move(4, 14), '#9c7f58')
    dice = random.Random(4)
    for _ in range(46):
        a, far = dice.uniform(0, 6.3), dice.uniform(.66, .86)
        x, y, r = 396 * far * math.cos(a), 4 + 100 * far * math.sin(a), dice.uniform(3, 9)
        bed.flat(disc(x, y, r, r * .55), dice.choice(('#d8c9a8', '#c9b58c', '#8f744f')))
    for x, y, w in ((-300, -30, 40), (-250, 44, 34), (292, -34, 44), (322, 24, 30), (-90, -78, 36), (160, -82, 40),
                    (-130, 82, 36), (190, 78, 34)):  # it has begun to crack
        bed.line([(x - w, y), (x - w * .3, y + 6), (x + w * .2, y - 5), (x + w, y + 3)], '#8a6d49', 2.6, .8)
        bed.line([(x - w * .3, y + 6), (x - w * .1, y + 17)], '#8a6d49', 2.2, .8)
    bed.save('spring/pond-bed', view=view)
    pond_water(Picture()).save('spring/pond-water', view=view)
    pond_stones().save('spring/pond-stones', view=view)


def rainbow():
    """An arch of paper strips, whose feet are lost in the hills."""
    p = Picture()
    for i, tone in enumerate(('#f3a5a0', '#f9c9a0', '#fbe7a8', '#c4e2ab', '#a9d8dc', '#c3b9df')):
        outer, inner = 1000 - i * 34, 968 - i * 34
        arch = [(r * math.cos(a * math.pi / 12), -r * .72 * math.sin(a * math.pi / 12))
                for r, steps in ((outer, range(13)), (inner, range(12, -1, -1))) for a in steps]
        sharp = (0, 12, 13, 25)
        p.flat(cut([q + ((1, ) if k in sharp else ()) for k, q in enumerate(arch)]), tone, .72)
    p.save('spring/rainbow')


def make():
    storm_cloud([(-70, -18, 46), (66, -20, 50), (-6, -52, 60)], [(-8, -58, 28), (70, -22, 20)], (-130, 134)).save(
        'spring/storm-cloud-1')
    storm_cloud([(-78, -14, 40), (74, -30, 48), (-12, -34, 54), (36, -60, 36)], [(-16, -36, 26), (76, -32, 20)],
                (-132, 138), 2).save('spring/storm-cloud-2')
    storm_cloud([(-150, -20, 56), (156, -24, 60), (-78, -66, 74), (84, -72, 78), (0, -104, 84), (4, -34, 70)],
                [(-2, -112, 38), (-84, -66, 28), (94, -74, 30), (2, -30, 30)], (-238, 240), 3).save('spring/storm-cloud')

    bolt('12,0! -34,96! -4,90! -46,196! -12,188! -58,330! 34,166! 4,172! 44,82! 14,88! 46,0!').save('spring/bolt-1')
    bolt('-14,0! 20,84! -10,82! 40,178! 10,176! 34,262! 12,258! 52,372! 46,250! 70,252! 42,160! 70,160! 24,70! '
         '50,70! 16,0!').save('spring/bolt-2')

    low_pond()
    rainbow()

    p = Picture().add(drawn['spring/storm-cloud-1'], -58, -4, .4).add(drawn['spring/storm-cloud-2'], 58, -4, .4)
    for side in (-1, 1):  # towards each other
        p.line([(side * 66, 36), (side * 20, 36)], '#5d4a52', 6).flat(cut([(side * x, y, 1) for x, y in ((24, 24), (6, 36), (24, 48))]), '#5d4a52')
    p.save('tips/wuyun')
    p = Picture()
    for x, y, size in ((-34, -18, 1), (30, -30, .85), (4, 26, 1.25)): raindrop(p, x, y, size)
    p.save('tips/yudi')
    p = Picture().paper(cut('-84,22! -56,10 -28,22 0,10 28,22 56,10 84,22! 66,58 0,66 -66,58'), '#6db3b0', 3, 1.8)
    p.add(drawn['spring/boat'], 0, 4, .4)
    p.paper(cut('-84,30! -56,18 -28,30 0,18 28,30 56,18 84,30! 66,58 0,66 -66,58'), '#86c6be', 2, 1.6)
    p.line([(-46, 46), (-20, 42), (4, 47)], '#e8f7f2', 3, .8).save('tips/riverfull')
