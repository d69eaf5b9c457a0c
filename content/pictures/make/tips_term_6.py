"""Grain Rain: what the neighbour tells of, what the altar asks for, and what the tea farmer waits for."""
import re
from paper import *
from spring_term_6 import STONE, carved


def old(picture):
    """Nobody has painted it yet."""
    def grey(found):
        r, g, b = (int(found[0][i:i + 2], 16) for i in (1, 3, 5))
        return mix('#' + f'{round(r * .3 + g * .59 + b * .11):02x}' * 3, STONE, .25)
    p = Picture()
    p.parts = [(shape, re.sub('#[0-9a-f]{6}', grey, style), width, open) for shape, style, width, open in picture.parts]
    return p


def make():
    statue = Picture().add(drawn['rule_place/body'], 0, 38, .4).add(drawn['rule_place/head'], 0, -41, .4)
    old(statue).save('tips/shennong')

    def hollows(*things):
        p = Picture().paper(cut('-88,34! -76,8! 76,8! 88,34! 88,50! -88,50!'), STONE, 3, 1.8)
        for x in (-50, 0, 50): p.flat(disc(x, 21, 19, 8), dark(STONE, .45))
        return p
    p = hollows()
    for x, sign in ((-50, 'sky'), (0, 'water'), (50, 'yard')): carved(p, sign, x, -18, '#7a9a86')
    p.save('tips/jisishixiang')
    Picture().add(drawn['rule_place/sun-ring'], 0, 0, .56).save('tips/turn_rings')
    for x, item, name in ((-50, 'Feather', 'yanziyumao'), (50, 'Coq', 'gongjiweiba'), (0, 'Squama', 'yuweiba')):
        hollows().add(drawn[f'items/{item}'], x, -18, .58).save(f'tips/{name}')
    Picture().add(drawn['spring/tea-row'], 0, 46, 1.1).add(drawn['spring/tea-buds'], 0, 46, 1.1).add(drawn['spring/tea-leaf'], 0, -30, 1.7).save('tips/chaye')
