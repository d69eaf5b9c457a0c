"""Gourds that climb along the eaves: leaves and fruits, each hung up by its stalk."""
from paper import *


def make():
    for name, size, tone in (('spring/gourd-1', 1, '#d9b860'), ('spring/gourd-2', .8, '#b9c768')):
        p = Picture().line([(0, 0), (2, 10), (0, 18)], '#7a9a4a', 4)
        p.paper(disc(0, 58, 25, 24), tone, 4, 2).paper(disc(0, 28, 15, 15), light(tone, .12), 2.5, 1.8)
        p.flat(disc(-9, 52, 5, 9), light(tone, .55), .8).flat(disc(-5, 25, 3, 5), light(tone, .55), .8)
        p.line([(-12, 42), (0, 44), (12, 42)], dark(tone, .2), 2.5)
        Picture().add(p, 0, 0, size).save(name, joint=(0, 0))
    for name, tone, mirror in (('spring/gourd-leaf-1', '#7fae4b', False), ('spring/gourd-leaf-2', '#96c25c', True)):
        p = Picture().paper(cut('0,0! -20,-4 -30,14! -22,22 -24,38! -8,36 2,50! 10,36 26,36! 22,20 30,10! 18,-4'), tone, 3, 1.8)
        for x, y in ((-18, 24), (1, 40), (18, 24)): p.line([(0, 4), (x * .6, y * .6), (x, y)], light(tone, .35), 2)
        Picture().add(p, mirror=mirror).save(name, joint=(0, 0))
