"""What to press: a key and gamepad buttons to write on, gamepad signs, and a hand that touches."""
import math
from paper import *
from ui_kit import CREAM, INK, GOLD

WOOD = '#d9b88c'


def keys():
    p = Picture().paper(box(-36, -34, 72, 72, 15), dark(WOOD, .25), 4, 1.6)
    p.paper(box(-34, -35, 68, 62, 13), CREAM, 0, 2).flat(box(-27, -30, 54, 48, 9), '#fffaf0')
    p.save('ui/key', view=(-42, -42, 42, 42), border=26)


def pad():
    def button(name, draw):
        p = Picture().paper(disc(0, 0, 34), dark(INK, .3), 4, 1.6).paper(disc(0, -2, 30), INK, 0, 2)
        draw(p)
        p.save(f'ui/{name}', view=(-42, -42, 42, 42))

    button('pad-button', lambda p: p.flat(disc(0, -2, 25), light(INK, .1)))

    def menu(p):
        for y in (-11, -2, 7): p.line([(-12, y), (12, y)], CREAM, 4.5)
    button('pad-start', menu)
    button('pad-select', lambda p: p.flat(box(-14, -13, 18, 15, 3), CREAM).flat(box(-7, -7, 22, 19, 4), INK)
           .flat(box(-4, -4, 18, 15, 3), CREAM))

    def rays(p):
        for x in (-1, 0, 1): p.line([(x * 7, 7 - abs(x)), (x * 14, -13 + 5 * abs(x))], CREAM, 4.5)
    button('pad-rays', rays)

    def directions(name, turns, arrow='-9,-14! 0,-28! 9,-14!', colour=GOLD):
        p = Picture().paper(cut('-11,-32! 11,-32! 11,-11! 32,-11! 32,11! 11,11! 11,32! -11,32! -11,11! -32,11! -32,-11! '
                                '-11,-11!'), INK, 4, 2)
        for turn in turns: p.flat(cut(arrow).turn(turn), colour)
        p.save(f'ui/{name}', view=(-42, -42, 42, 42))
    directions('pad-directions', (0, 90, 180, 270), '-6,-18! 0,-26! 6,-18!', CREAM)
    directions('pad-up', (0,))
    directions('pad-up-down', (0, 180))
    p = Picture().paper(disc(0, 0, 34), dark(INK, .3), 4, 1.6).paper(disc(0, -2, 22), light(INK, .25), 4, 2)
    for turn in (90, 270): p.flat(cut('-5,-25! 0,-31! 5,-25!').turn(turn), CREAM)
    p.save('ui/pad-stick', view=(-42, -42, 42, 42))


def mouse():
    def body(name, draw):
        p = Picture().paper(box(-20, -30, 40, 60, 19), INK, 4, 1.6).paper(box(-17, -27, 34, 54, 16), CREAM, 0, 1.6)
        draw(p)
        p.save(f'ui/{name}', view=(-42, -42, 42, 42))

    def arrows(p, *turns):
        for turn in turns: p.flat(cut('-7,-30! 0,-39! 7,-30!').turn(turn), GOLD)
    body('mouse-drag', lambda p: (p.flat(box(-14, -24, 13, 20, 6), GOLD), p.line([(0, -25), (0, -3)], INK, 2.5),
                                  p.line([(-15, -2), (15, -2)], INK, 2.5), arrows(p, 90, 270)))
    body('mouse-tap', lambda p: (p.flat(box(-14, -24, 13, 20, 6), GOLD), p.line([(0, -25), (0, -3)], INK, 2.5),
                                 p.line([(-15, -2), (15, -2)], INK, 2.5)))
    body('mouse-wheel', lambda p: (p.flat(box(-5, -20, 10, 20, 5), GOLD), p.line([(0, -15), (0, -5)], INK, 2.5),
                                   p.flat(cut('22,-14! 29,-24! 36,-14!'), GOLD), p.flat(cut('22,-4! 29,6! 36,-4!'), GOLD)))


def hand(name, draw):
    p = Picture()
    draw(p)
    whole = cut('-7,-22 0,-30 7,-22 8,-3! 22,2 28,14 22,34! -10,34! -26,12 -20,5 -7,12!')
    p.paper(whole.grow(2.5), INK, 4, 0).paper(whole, CREAM, 0, 1.8)
    p.line([(9, 4), (9, 13)], '#e5b98f', 2.5).line([(17, 7), (17, 15)], '#e5b98f', 2.5)
    p.save(f'ui/{name}', view=(-42, -42, 42, 42))


def touch():
    def ring(p, r, width=4): p.line([(r * math.cos(i * .3927), -22 + r * math.sin(i * .3927)) for i in range(17)], GOLD, width)
    hand('touch-tap', lambda p: ring(p, 15))
    hand('touch-drag', lambda p: [p.flat(cut('-7,-30! 0,-39! 7,-30!').turn(turn).move(0, -18), GOLD) for turn in (90, 270)])
    hand('touch-hold', lambda p: (p.flat(disc(0, -22, 16), GOLD, .45), ring(p, 16, 5)))


def pause():
    p = Picture()
    for x in (-21, 7): p.paper(box(x, -24, 14, 48, 5), INK, 3, 1.4)
    p.save('ui/pause', view=(-48, -48, 48, 48))


def make(): keys(), pad(), mouse(), touch(), pause()
