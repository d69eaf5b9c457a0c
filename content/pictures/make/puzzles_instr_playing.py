"""A pipa of paper and silk lies on its side: four strings, and three rows of seven keys. The middle row lies on two strings."""
import math
from paper import *
from ui_kit import CREAM, INK, RED, GOLD

WOOD, ROWS = '#c98a55', ('#ef9d86', '#f6d07c', '#8fc4ae')
STRINGS = {'high': (0,), 'middle': (-34, 34), 'low': (0,)}  # beneath each row, from its middle


def lute():
    p = Picture()
    body = '-404,-158! -250,-186 40,-244 290,-236 396,-120 406,0 396,120 290,236 40,244 -250,186 -404,158!'
    p.paper(cut(body), dark(WOOD, .3), 9, 3).paper(cut(body).scale(.965), WOOD, 2, 3)
    for y, tone in ((-186, .12), (-96, .06), (0, .1), (96, .04), (186, .12)):  # the grain
        p.line([(-370, y * .72), (-60, y), (210, y * 1.04), (352, y * .7)], dark(WOOD, tone), 5, .55)
    p.paper(box(368, -160, 20, 320, 8), dark(WOOD, .5), 4, 2)
    for x in (-260, -156, -52, 52, 156, 260): p.paper(box(x - 5, -176, 10, 352, 5), '#e9c79a', 2, 1.4)
    for y in (-130, *STRINGS['middle'], 130):
        p.line([(-398, y + 4), (378, y + 4)], SHADOW, 4, .22).line([(-398, y), (378, y)], '#fff3d8', 4)
        p.paper(disc(378, y, 9), GOLD, 2, 1.4)
    p.save('instr_playing/lute', view=(-412, -262, 418, 262))


def keys():
    for name, tone in zip(('high', 'middle', 'low'), ROWS):
        p = Picture().paper(disc(0, 0, 44), dark(tone, .2), 6, 2).paper(disc(0, -3, 40), tone, 0, 2.4).flat(disc(0, -3, 33), light(tone, .55))
        p.save(f'instr_playing/key-{name}', view=(-54, -54, 54, 54))
        p = Picture()  # while it sounds, it shines golden, and what it lies on swings to both sides
        for i in range(6): p.flat(disc(0, -2, 70 - i * 4), GOLD, .12 + i * .03)
        for y in STRINGS[name]:
            for swing in (-26, -14, 26, 14): p.line([(-92, y), (-46, y + swing * .7), (0, y + swing), (46, y + swing * .7), (92, y)], '#fffaf0', 3, .9)
        p.flat(disc(0, -3, 52), RED).flat(disc(0, -3, 45), light(tone, .3))
        p.save(f'instr_playing/sound-{name}', view=(-104, -72, 104, 72))


def note(p, tone): return p.paper(disc(-7, 13, 12, 9).turn(-18, -7, 13), tone, 2, 1).line([(3, 10), (3, -24), (16, -14)], tone, 5)


def notes():
    p = Picture().paper(disc(0, 0, 40), '#e9dcc3', 3, 1.6).flat(disc(0, 0, 34), CREAM)
    note(p, INK).save('instr_playing/given', view=(-46, -46, 46, 46))
    for name, tone in (('right', '#86bb62'), ('wrong', RED)):
        Picture().paper(disc(0, 0, 40), dark(tone, .15), 3, 1.6).flat(disc(0, -2, 35), light(tone, .2)).save(f'instr_playing/{name}', view=(-46, -46, 46, 46))


def card():
    p = Picture().add(drawn['instr_playing/lute'])
    for y, row in ((-130, 'high'), (0, 'middle'), (130, 'low')):
        for i in range(7): p.add(drawn[f'instr_playing/key-{row}'], (i - 3) * 104, y)
    p.save('instr_playing/card', view=(-412, -262, 418, 262))


def help():
    """The keys that have shone are pressed in the same order."""
    p = Picture().add(drawn['hint_tap/ear'], -350, -130, 1.2)
    for y, shines in ((-130, True), (130, False)):
        for i, row in enumerate(('middle', 'high', 'low')):
            x = -150 + i * 220
            for string in STRINGS[row]: p.line([(x - 104, y + string), (x + 104, y + string)], '#e0c9a2', 4)
            p.add(drawn[f'instr_playing/key-{row}'], x, y, 1.4)
            if shines: p.add(drawn[f'instr_playing/sound-{row}'], x, y, 1.05)
    p.save('instr_playing/help', view=(-440, -260, 440, 260))


def make(): lute(), keys(), notes(), card(), help()
