"""The Spring Equinox: young peach trees and their light, kites, dumplings, and who comes home to the nest."""
import math
from items_spring import swallow_kite
from paper import *
from spring_people import INK, SKIN, face
from spring_plants import blossom

EARTH, BARK, BAMBOO, RED = '#8f674d', '#8a5a40', '#e3c07c', '#d9503f'


def orchard():
    p = Picture().paper(cut('-66,4 -40,-14 0,-18 40,-15 66,3 34,18 -30,19'), EARTH, 3, 2)
    p.flat(disc(2, 1, 44, 12), '#5b3d31').flat(disc(6, 4, 34, 8), '#4a3029')
    for x, y, r in ((-58, -10, 15), (-42, -18, 12), (-70, 0, 10)): p.paper(puff(x, y, r, r * .7, 6, .12, r), light(EARTH, .1), 2, 1.5)
    p.save('spring/orchard-hole')
    Picture().paper(cut('-50,4 -28,-14 0,-18 28,-15 50,3 26,12 -26,12'), EARTH, 3, 2).flat(disc(0, -3, 26, 7), dark(EARTH, .22)).save('spring/orchard-soil')
    for number, (high, leaves, buds) in enumerate(((58, 4, 0), (98, 9, 3), (146, 15, 9)), 1):
        p = Picture().line([(0, 0), (-4, -high * .5), (1, -high)], BARK, 4 + high * .03)
        if number > 1:
            for side, at in ((-1, .42), (1, .56)): p.line([(-3, -high * at), (side * high * .16, -high * (at + .14)), (side * high * .22, -high * (at + .3))], BARK, 3 + number)
        tips = []
        for i in range(leaves):
            t, side = .34 + .66 * i / (leaves - 1), 1 if i % 2 else -1
            x = side * high * .2 * (i % 3) / 2 * (number > 1)
            y = -high * t
            p.paper(leaf(x, y, 24 + high * .08, 12 + high * .03, -90 + side * (62 - 12 * t)), '#8fc062' if i % 3 else '#a9d273', 2, 1.4)
            tips.append((x + side * 12, y - 8))
        for i, (x, y) in enumerate(tips[-buds:] if buds else ()): blossom(p, x, y, 8 + number, '#fbc9cf' if i % 2 else '#fddcdc', '#d9607a', i, 1.5)
        p.save(f'spring/orchard-tree-{number}', foot=True)
    p = Picture()
    for r, shade in ((36, .3), (27, .5), (18, .9)): p.flat(disc(0, 0, r), '#c9ea5e', shade)
    p.paper(disc(0, 0, 11), '#f6ffd8', 0, 0)
    p.paper(leaf(-8, 6, 21, 11, -38), '#6fae46', 1, 1).save('spring/green-light')


def swallow():
    """At home: wings folded, breast over the rim of the nest."""
    p = Picture().paper(cut('26,14! 78,-12! 58,4! 82,10! 34,26'), '#3a4a72', 3, 1.8)
    p.paper(cut('-34,-8 -22,-34 2,-38 30,-18 44,14 20,36 -18,34'), '#3a4a72', 4, 2)
    p.paper(cut('-34,-4 -20,-6 -4,10 6,34 -18,36 -32,18'), '#fdf3e2', 2, 1.6)
    p.paper(cut('4,-22! 40,-4 66,24! 30,26 8,8'), '#54669a', 3, 1.8).line([(14, -8), (34, 6), (52, 20)], '#7f90be', 3)
    p.paper(disc(-22, -24, 18, 17), '#3a4a72', 2, 1.8).paper(cut('-38,-24! -54,-17! -36,-14!'), '#4a3a42', 1.5, 1)
    p.paper(disc(-28, -13, 9, 8), '#e0604a', 1.5, 1.2).flat(disc(-26, -28, 4.4), '#fffaf0').flat(disc(-27, -28, 2.6), INK)
    p.save('spring/swallow-sits')


def little_bean():
    """On the buffalo, when an egg stands before his eyes."""
    p = Picture().paper(disc(0, -254, 29, 28), '#3f2f38', 3, 2)
    face(p, -2, -248, 26, -2)
    for side in (-1, 1): p.flat(disc(-4 + side * 10, -250, 6.4, 7.6), '#fffaf2').flat(disc(-5 + side * 10, -249, 3.2, 4.2), INK)
    p.flat(disc(-4, -236, 9, 6), SKIN).paper(disc(-4, -234, 6.5, 8.5), '#a5423b', 0, 1).flat(disc(-4, -230, 4.2, 3.2), '#e88a7c')
    p.paper(cut('-28,-252! -26,-276 0,-286 26,-274 26,-250! 10,-264 -10,-264'), '#4a3842', 2, 1.5)
    p.paper(disc(2, -290, 9), '#4a3842', 2, 1.4).save('spring/boy-stares', joint=(0, -228))


def kites():
    swallow_kite('#3f5f8f', '#54669a', '#f4c04a', RED).save('spring/kite-swallow')
    p = Picture().paper(cut('30,0! 84,-38! 70,0! 84,38!'), '#f4a24a', 3, 2)
    p.paper(cut('-70,0 -40,-34 4,-38 44,-6! 44,6! 4,38 -40,34'), '#e8695c', 4, 2.2)
    for x in (-16, 4, 22):
        for y in (-14, 2, 18): p.line([(x, y - 8), (x + 7, y - 2), (x, y + 4)], '#f9c7a0', 3)
    p.paper(cut('-8,-34! 14,-58! 24,-28!'), '#f4a24a', 2, 1.5).paper(cut('-8,34! 14,56! 24,28!'), '#f4a24a', 2, 1.5)
    p.paper(disc(-46, -6, 10), '#fffaf0', 1.5, 1.2).flat(disc(-48, -6, 5), INK).save('spring/kite-fish')


def water():
    Picture().paper(cut([(0, -16, 1), (7, 2), (0, 9), (-7, 2)]), '#8fcbe0', 0, 1.6).save('spring/water-drop')
    p = Picture().paper(cut('-84,-12! -66,-30! 66,-32! 86,-14! 70,4! -70,4!'), '#9b98a8', 4, 2)
    p.flat(cut('-78,-14! -62,-28! 64,-30! 80,-15! 60,-8! -60,-8!'), '#c3c0ca').save('spring/egg-stone', foot=True)


def steamer():
    p = Picture().paper(box(-58, -30, 116, 32, 8), BAMBOO, 4, 2.2)
    for y in (-22, -8): p.line([(-56, y), (56, y)], dark(BAMBOO, .2), 4)
    p.paper(disc(0, -32, 58, 15), light(BAMBOO, .2), 2, 2).flat(disc(0, -31, 50, 11), dark(BAMBOO, .14))
    for x, y in ((-22, -42), (16, -43), (-38, -33), (-4, -34), (32, -34)):
        p.paper(cut([(x - 19, y + 7, 1), (x - 13, y - 8), (x, y - 13), (x + 13, y - 8), (x + 19, y + 7, 1), (x, y + 11)]), '#f6f3e0', 2, 1.4)
        for k in (-8, 0, 8): p.line([(x + k, y - 8), (x + k * .8, y - 3)], '#b9cf94', 2.4)
    p.save('spring/dumplings', foot=True)


def wishes():
    bed = cut('-78,44! -60,26 0,20 60,26 78,44! 40,54 -40,54')
    p = Picture().paper(bed, EARTH, 3, 1.8).flat(disc(0, 38, 36, 9), '#5b3d31')
    p.add(drawn['items/Sapling'], 0, -16, .86).save('tips/shumiao')
    Picture().paper(bed, EARTH, 3, 1.8).add(drawn['spring/orchard-tree-1'], -46, 34, .9).add(drawn['items/Bucket'], 22, -6, .82).save('tips/mutong')
    p = Picture().paper(bed, EARTH, 3, 1.8).add(drawn['spring/orchard-tree-1'], -44, 36, 1.05)
    tilted = Picture()
    for shape, style, width, open in drawn['items/Bucket_full'].parts: tilted.parts.append((shape.turn(-38), style, width, open))
    p.add(tilted, 30, -26, .74)
    for x, y, size in ((-22, -36, .26), (-34, -20, .32), (-24, -4, .28), (-42, 2, .24)):
        p.paper(cut([(0, -34, 1), (17, 2), (0, 20), (-17, 2)]).scale(size * 1.5).move(x, y), '#7db8dc', 1, 1)
    p.save('tips/mutong_water')
    p = Picture().paper(cut('-70,40! -56,26! 56,24! 70,38! 54,54! -54,54!'), '#a9a6b4', 3, 2).flat(cut('-56,28! 56,26! 62,36! -62,38!'), '#c9c6cf')
    p.paper(cut('0,-62 28,-26 32,6 18,30 0,34 -18,30 -32,6 -28,-26'), '#fbe6cd', 4, 2.4).flat(disc(-12, -16, 6, 12), '#fffaf0')
    for side in (-1, 1):
        for x, y, a, b in ((46, -40, 62, -52), (52, -12, 72, -14)): p.line([(side * x, y), (side * a, b)], '#f4a24a', 5)
    p.save('tips/S_needEgg')


def rabbit_head(p, x, y, fur='#cdb49b'):
    for side, a in ((-1, -100), (1, -76)):
        p.paper(leaf(x + side * 10, y - 18, 56, 20, a, 0), fur, 2.5, 1.6).flat(leaf(x + side * 10, y - 22, 44, 9, a, 0), '#f0b3a6')
    p.paper(disc(x, y, 27, 24), fur, 3, 2).flat(disc(x - 3, y + 10, 15, 10), '#f8ebdb')
    for side in (-1, 1): p.flat(disc(x - 3 + side * 12, y - 4, 3.6, 4.8), INK).flat(disc(x - 4 + side * 12, y - 6, 1.3), '#ffffff')
    return p.flat(disc(x - 3, y + 4, 4, 3), '#e0776c')


def hiding():
    """Where things of this term lie hidden, and who sits there."""
    p = Picture().paper(cut('-52,6! -46,-64! 46,-64! 52,6! 0,12'), '#c08a59', 5, 2.4)
    for x in (-25, 0, 25): p.line([(x, -60), (x * 1.08, 6)], dark('#c08a59', .2), 3)
    for y, w in ((-48, 47), (-12, 51)): p.line([(-w, y), (0, y + 5), (w, y)], '#7b8a90', 6)
    p.paper(disc(0, -64, 46, 11), light('#c08a59', .15), 1.5, 2).line([(-30, -66), (30, -66)], '#a9754a', 2.4).save('spring/bucket-upturned', foot=True)

    p = Picture().paper(cut('-9,2! -17,-30 -34,-74! -12,-44 0,-26! 14,-46 36,-70! 18,-28 10,2!'), '#3a4a72', 3, 1.8)
    p.line([(-5, -4), (-13, -32), (-26, -60)], '#7f90be', 2.4).line([(5, -4), (14, -32), (28, -58)], '#7f90be', 2.4).save('spring/swallow-tail', foot=True)
    Picture().line([(9, 10), (9, -22, 1), (23, -12)], INK, 4.5).paper(disc(1, 11, 9, 7).turn(-18, 1, 11), INK, 1.5, 1).save('spring/song-note')

    rabbit_head(Picture(), 0, -28).save('spring/rabbit-peeks', foot=True)
    p = Picture().paper(disc(46, -24, 11), '#f8ebdb', 2, 1.5).paper(cut('-26,-36 2,-52 34,-42 44,-18 30,0! -30,0!'), '#cdb49b', 3.5, 2)
    p.paper(cut('8,-2! 6,-22 26,-26 40,-8! 38,2! 8,3!'), light('#cdb49b', .15), 2, 1.6).paper(disc(-22, -2, 13, 6), light('#cdb49b', .2), 1.5, 1.2)
    rabbit_head(p, -34, -54).paper(leaf(-40, -44, 40, 24, 152), '#a9cf6c', 2, 1.4).line([(-44, -42), (-68, -30)], '#dff0b0', 2.2).save('spring/rabbit-hops', foot=True)
    for name, tone in (('spring/cabbage-1', '#a9cf6c'), ('spring/cabbage-2', '#8fbe5e')):
        p = Picture().paper(puff(0, -21, 31, 24, 8, .12, 7), dark(tone, .08), 3, 1.8)
        for side in (-1, 1): p.paper(leaf(side * 4, 0, 42, 30, -90 + side * 34), tone, 1.5, 1.4)
        p.paper(puff(0, -24, 17, 16, 7, .1, 5), light(tone, .35), 1.5, 1.4)
        for a in (-120, -90, -60): p.line([(0, -8), (14 * math.cos(math.radians(a)), -20 + 16 * math.sin(math.radians(a)))], light(tone, .7), 2)
        p.save(name, foot=True)

    p, tone = Picture(), '#8fc062'  # what a touch makes of a shoot
    for k in range(5):
        w = 11 - k * 1.2
        p.paper(cut([(-w, -k * 46 + 2, 1), (-w + 1, -k * 46 - 45, 1), (w - 1, -k * 46 - 45, 1), (w, -k * 46 + 2, 1)]), tone, 2.5, 1.6)
        p.line([(-w, -k * 46 - 45), (w, -k * 46 - 45)], light(tone, .55), 3)
        if k: p.paper(leaf(0, -k * 46, 52 - k * 4, 14, -38 if k % 2 else -142), '#a9cf6c', 2, 1.3)
    for a in (-130, -90, -52): p.paper(leaf(0, -228, 46, 13, a), '#b6d877', 2, 1.3)
    p.save('spring/bamboo-shot-up', foot=True)
    for side, tone in ((-1, '#a9825a'), (1, '#8d6b4a')):
        p = Picture().paper(cut([(0, 4, 1), (side * 46, 4, 1), (side * 45, -40), (side * 26, -92), (0, -124, 1), (side * -4, -60)]), tone, 3, 2)
        for k in (12, 26): p.line([(side * k, -2), (side * k * .9, -44), (side * k * .35, -92)], light(tone, .3), 2.4)
        p.save(f'spring/husk-{"left" if side < 0 else "right"}', foot=True)

    p = Picture()
    for x in (-11, -1, 9): p.line([(x, 2), (x - 5, 12)], INK, 2.2).line([(x, 2), (x + 5, 12)], INK, 2.2)
    for x, r in ((14, 11), (0, 7), (-14, 9)): p.paper(disc(x, 0, r, r * .8), '#7a4636', 1.5, 1.2)
    p.line([(-18, -6), (-25, -15)], INK, 2).flat(disc(-17, -2, 2), '#ffffff').paper(disc(-2, -15, 10), '#f58a9a', 1.5, 1.4).flat(disc(-4, -17, 4), '#fff2ee')
    p.save('spring/ant')


def make(): orchard(), swallow(), little_bean(), kites(), water(), steamer(), wishes(), hiding()
