"""Beginning of Spring: Granny Willow at her open window, and a radish that nobody has eaten."""
from paper import *
from spring_neighbours import GREY
from spring_people import SKIN, face

PURPLE = '#8f6a9c'


def make():
    Picture().flat(box(-40, -35, 80, 70, 3), '#5b4038').flat(box(-34, -29, 68, 58, 3), '#7a5546').save('spring/window-open')
    p = Picture().paper(cut('-36,30! -34,8 -16,-8 16,-8 34,8 36,30!'), PURPLE, 2, 1.6).paper(cut('-30,12! 0,-6 30,12! 12,20 -12,20'), '#5f8f88', 2, 1.4)
    p.save('spring/granny-shoulders', joint=(0, 30))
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
    p = Picture()
    for x, h, tone in ((-14, 92, '#fbe8f0'), (4, 112, '#fffaf2'), (20, 84, '#fbe8f0')):
        p.line([(x * .3, 0), (x * .7, -h * .6), (x, -h)], '#7fae5a', 5)
        for k in range(4):
            for dx, dy in ((-6, 0), (6, 0), (0, -6), (0, 6)): p.flat(disc(x + dx * .9 + (k % 2) * 5 - 2, -h + k * 12 + dy * .9, 4.4), tone)
            p.flat(disc(x + (k % 2) * 5 - 2, -h + k * 12, 2.6), '#f7cf6a')
    for a in (-150, -120, -60, -30): p.paper(leaf(0, -4, 54, 18, a), '#8fc05a', 2, 1.3)
    p.save('spring/radish-flowers', foot=True)
