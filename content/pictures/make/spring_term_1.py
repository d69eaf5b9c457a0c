"""Beginning of Spring: Granny Willow at her open window, what the radish becomes, ice, sparrows, a twig for the clay ox, and
what hides the farmer's things."""
import math, random
from items_spring import ox
from paper import *
from spring_animals import eye
from spring_land import POND
from spring_lights import halo
from spring_neighbours import GREY
from spring_people import SKIN, face

PURPLE = '#8f6a9c'


def radish():
    """Its green hair, as it stands in the earth, and what Granny Willow makes of it."""
    p = Picture().flat(disc(0, 0, 34, 8), '#7d5238').paper(cut('-19,1! -17,-12 0,-18 17,-12 19,1!'), '#fbf3ea', 2, 1.4).flat(cut('-14,-9 0,-16 14,-9 0,-11'), '#d4e8a8')
    for a, long, tone in ((-150, 46, '#79ad4c'), (-30, 46, '#6fa146'), (-122, 62, '#93c455'), (-58, 60, '#86b94f'), (-92, 70, '#b0d865')): p.paper(leaf(0, -12, long, 19, a), tone, 2, 1.2)
    p.save('spring/radish-hair', foot=True)
    p = Picture().paper(cut('-30,-9! 30,-9! 20,5 0,8 -20,5'), '#6f9fb5', 2, 1.4).flat(disc(0, -9, 29, 6), '#e8f0ee')
    for x, y in ((-16, -11), (12, -12), (-3, -14)): p.paper(disc(x, y, 11, 6), '#fffaf2', 1.6, 1).flat(disc(x, y, 6, 3), '#eef5dc')
    for a in (-120, -60, -90): p.paper(leaf(2, -15, 17, 7, a), '#93c455', 1.2, .8)
    p.save('spring/radish-slices')


def ice():
    """What the night has left on the water: thin sheets along the rim. It has the frame of the pond's water."""
    water = next(p for p in saved if p['name'] == 'spring/pond')
    x, y, w, h = (100 * part for part in (water['middle'][0], -water['middle'][1], water['width'], water['height']))
    rim, dice, p = list(POND.scale(.95, .9).move(0, 3).points()), random.Random(5), Picture()
    for first, last in ((0, 9), (10, 16), (19, 27), (28, 33), (36, 46), (47, 56)):
        outside = rim[first:last + 1]
        inside = [(a * (r := dice.uniform(.66, .82)), b * (r - .08) + 3, 1) for a, b in outside[-1::-2]]
        floe = cut([q + (1, ) for q in outside] + inside)
        p.paper(floe, '#dff1f6', 4, 3, .05).flat(floe.scale(.96, .9).move(-4, -2), '#f3fbfd', .7)
        (a, b), (c, d) = outside[len(outside) // 2], inside[len(inside) // 2][:2]
        p.line([(a * .97, b * .95), ((a + c) / 2 + 9, (b + d) / 2), (c, d)], '#b9dbe6', 4)
    p.save('spring/pond-ice', view=tuple(round(side) for side in (x - w / 2, y - h / 2, x + w / 2, y + h / 2)))


def sparrow():
    p = Picture()
    for x in (-4, 6): p.line([(x, -10), (x, 0)], '#b97a45', 2.4)
    p.paper(cut('12,-20! 44,-24! 42,-13! 14,-9!'), '#7a553c', 1.8, 1.2).paper(cut('-20,-26 -6,-42 16,-34 20,-18 6,-7 -14,-9'), '#ecd9bd', 2.4, 1.6)
    p.paper(cut('-2,-32! 18,-34 28,-19! 8,-13'), '#9a6a46', 1.8, 1.2).line([(6, -25), (20, -21)], '#e8c79c', 2.4)
    p.paper(disc(-14, -38, 13, 12), '#f6ead6', 2, 1.4).flat(cut('-27,-40! -22,-52 -8,-53 0,-40! -12,-45'), '#a5633c').flat(disc(-9, -35, 3.6), '#5a4038')
    p.paper(cut('-26,-39! -35,-35! -25,-33!'), '#5a4038', 1, .8)
    eye(p, -18, -39, 2.6).save('spring/sparrow', foot=True)


def iron_hand():
    """The scarecrow's right arm is a rake. One finger is missing."""
    p = Picture().paper(cut('-8,-5! 76,-6! 76,5! -8,5!'), '#b98052', 2.5, 1.6).paper(cut('72,-33! 83,-33! 83,33! 72,33!'), '#8f6242', 2.5, 1.6)
    for y in (-28, -14, 0, 28): p.paper(cut([(82, y - 4, 1), (108, y - 6, 1), (112, y, 1), (108, y + 3, 1), (82, y + 4, 1)]), '#a8b6ba', 2, 1.4)
    p.paper(cut('-14,-20! 12,-22! 16,2 12,20! -14,22!'), '#6f9dc0', 3, 1.8).save('spring/iron-hand', joint=(0, 0))


def jars():
    """A lid, and somebody who'd rather keep it closed."""
    p = Picture().paper(disc(0, -15, 9, 8), '#a9704a', 2, 1.6)
    p.paper(cut('-40,0! -34,-10 0,-14 34,-10 40,0! 0,3'), '#c98f5e', 3, 2).save('spring/jar-lid', joint=(0, 0))
    p, fur = Picture(), '#b9a79c'
    for side in (-1, 1): p.paper(disc(side * 20, -52, 14), fur, 2.4, 1.6).flat(disc(side * 20, -51, 8), '#f2bfb4')
    p.paper(cut('-26,0! -28,-30 -14,-48 14,-48 28,-30 26,0!'), fur, 3, 2).flat(disc(0, -18, 14, 11), light(fur, .5))
    eye(eye(p, -11, -32, 4), 11, -32, 4).paper(disc(0, -22, 4, 3.4), '#e58a80', 1, .8)
    for side in (-1, 1):
        for y in (-20, -15): p.line([(side * 8, y), (side * 27, y * 1.5 + 8)], '#fffaf0', 1.6)
    p.save('spring/mouse', joint=(0, 0))
    p, dice = Picture(), random.Random(3)
    for x, y in ((-34, -3), (-22, 3), (-12, -5), (0, 2), (9, -6), (19, 4), (30, -2), (42, 3)): p.paper(leaf(x - 8, y, 17, 10, dice.uniform(-60, 60), 0), '#fbe7b2', 2, 1.3)
    p.save('spring/grains')


def stone_animals():
    """Somebody has carved what lives in the village, and the clay ox has stood among them all winter."""
    grey = '#b9b5ac'
    ox('#aaa69e', '#cfcbc2', '#c4c0b8', '#b98279', '#c4c0b8', '#b0aca5').save('spring/dusty-ox')
    pig, dog, turtle = Picture(), Picture(), Picture()
    for x in (-34, 26): pig.paper(box(x, 24, 18, 32, 5), dark(grey, .12), 3, 1.8)
    pig.paper(cut('-20,-24 30,-28 60,-2 56,34 20,42 -30,38 -42,4'), grey, 4, 2.4).line([(58, 4), (70, -2), (64, -12)], dark(grey, .1), 5)
    for x in (-56, -18): pig.paper(cut([(x - 8, -26, 1), (x - 12, -52, 1), (x + 14, -36, 1)]), dark(grey, .08), 3, 1.6)
    pig.paper(disc(-36, -8, 32, 30), light(grey, .12), 4, 2.4).paper(disc(-40, 4, 15, 11), light(grey, .3), 2, 1.6)
    for x in (-45, -35): pig.flat(disc(x, 4, 2.6, 4), '#6d665f')
    for x in (-52, -24): pig.line([(x - 5, -15), (x, -12), (x + 5, -15)], '#6d665f', 3)
    pig.save('spring/stone-pig')
    dog.paper(cut('-24,56! -26,10 -4,-22 30,-10 46,24 44,56!'), grey, 4, 2.4).line([(42, 44), (62, 36), (64, 18)], dark(grey, .06), 9)
    for x in (-20, 4): dog.paper(box(x, 18, 17, 38, 6), light(grey, .1), 3, 1.8)
    for side in (-1, 1): dog.paper(leaf(-14 + side * 24, -52, 36, 17, 90 - side * 18, 0), dark(grey, .1), 3, 1.6)
    dog.paper(disc(-14, -36, 29, 26), light(grey, .14), 4, 2.4).paper(disc(-16, -24, 15, 11), light(grey, .34), 2, 1.6)
    dog.flat(disc(-16, -30, 5, 4), '#6d665f')
    for x in (-27, -3): dog.flat(disc(x, -41, 3.6, 4.4), '#6d665f')
    dog.save('spring/stone-dog')
    turtle.paper(cut('-46,56! -38,36 -50,22 -68,24 -72,40 -58,50 -56,56!'), light(grey, .14), 3, 2).flat(disc(-62, 33, 3, 3.6), '#6d665f')
    turtle.paper(cut('-50,46! -44,4 -4,-24 40,2 52,46!'), grey, 4, 2.4)
    for x, y in ((-22, 22), (4, 4), (28, 22), (4, 32)): turtle.flat(puff(x, y, 12, 10, 6, .02, 2), dark(grey, .1))
    for x in (-36, 22): turtle.paper(box(x, 40, 20, 16, 5), light(grey, .08), 3, 1.6)
    turtle.save('spring/stone-turtle')


def make():
    iron_hand(), jars(), stone_animals()
    Picture().flat(box(-40, -35, 80, 70, 3), '#5b4038').flat(box(-34, -29, 68, 58, 3), '#7a5546').save('spring/window-open')
    p = Picture().paper(cut('-36,30! -34,8 -16,-8 16,-8 34,8 36,30!'), PURPLE, 2, 1.6).paper(cut('-30,12! 0,-6 30,12! 12,20 -12,20'), '#5f8f88', 2, 1.4)
    p.save('spring/granny-shoulders', joint=(0, 30))
    body = Picture()
    for x in (-12, 12): body.paper(disc(x, 1, 10, 5), '#5b4038', 1.6, 1)
    body.paper(cut('-27,-52! 27,-52! 34,0! 0,4 -34,0!'), '#5f8f88', 2.4, 1.6).line([(-30, -7), (0, -3), (30, -7)], '#f7cf6a', 3)
    body.add(p, 0, -58).save('spring/granny-stands', joint=(0, 0))
    p = Picture()
    p.paper(disc(0, -47, 9, 8), GREY, 2, 1.4).line([(-12, -50), (12, -45)], '#6fa07f', 3)
    p.paper(disc(0, -24, 21, 21), GREY, 2, 1.6)
    face(p, 0, -20, 18)
    p.paper(cut('-20,-20! -20,-36 0,-45 20,-36 20,-20! 12,-31 3,-34! -12,-31'), light(GREY, .06), 1.6, 1.2).save('spring/granny-looks', joint=(0, -3))
    Picture().paper(cut('-7,0! -6,-22 6,-24 8,0!'), '#5f8f88', 2, 1.4).paper(disc(0, -29, 6.5), SKIN, 2, 1.3).save('spring/granny-hand', joint=(0, 0))
    p = Picture().paper(box(-52, 26, 104, 13, 3), '#a9744f', 3, 1.6)
    for side in (-1, 1): p.paper(cut([(side * 42, -40, 1), (side * 70, -46, 1), (side * 70, 34, 1), (side * 42, 30, 1)]), '#c98f5e', 3, 1.6).line([(side * 48, -18), (side * 65, -21)], '#a9744f', 3).line([(side * 48, 10), (side * 65, 10)], '#a9744f', 3)
    p.paper(box(-34, 10, 24, 17, 3), '#c8503f', 2, 1.2)
    for x, tone in ((-30, '#f29aa5'), (-22, '#f7cf6a'), (-14, '#f29aa5')): p.line([(x, 10), (x, 0)], '#5d8a44', 2.4).paper(disc(x, -3, 4.6), tone, 1, 1)
    p.save('spring/window-sill')
    radish(), ice(), sparrow()
    p = Picture()
    halo(p, 0, 0, 62, .8)
    p.flat(disc(0, 0, 21, 19), '#ff6a3c').flat(disc(-2, 0, 14, 17), '#ff9a50').flat(disc(-3, 0, 6, 13), '#ffe0a0').save('spring/door-lantern-light')
    p = Picture().line([(0, 0), (-30, -22), (-66, -30), (-104, -22)], '#8a6a45', 4)
    for x, y, a in ((-26, -20, -120), (-40, -25, 100), (-56, -29, -110), (-70, -29, 110), (-86, -26, -130), (-98, -23, 130), (-104, -22, 175)): p.paper(leaf(x, y, 24, 8, a), '#b5d96a', 1.4, 1)
    p.save('spring/willow-twig', joint=(0, 0))
