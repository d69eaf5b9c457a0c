"""Games in the picture: bacon under the eaves, petals for a bowl of dye, a cloud made of two."""
import math, random
from paper import *
from spring_weather import storm_cloud

WOOD, WALL, SNOW = '#8f6247', '#f3e4cf', '#f8fbff'
LENGTHS = 110, 160, 210, 260  # of the gaps, from the left


def eaves():
    p, dice = Picture(), random.Random(3)
    p.paper(box(-420, -60, 840, 440, 6), WALL, 6, 2.6).flat(box(-420, 330, 840, 50), dark(WALL, .1))
    for _ in range(30):
        x, y = dice.uniform(-390, 390), dice.uniform(-20, 310)
        p.line([(x, y), (x + 14, y + 2)], dark(WALL, .07), 4)
    for x in (-420, 390): p.paper(box(x, -60, 30, 440, 4), WOOD, 5, 2.4)
    gap = lambda x: LENGTHS[0] + (x + 300) / 200 * 50
    p.paper(cut([(-400, gap(-400) + 4, 1), (400, gap(400) + 4, 1), (400, gap(400) + 34, 1), (-400, gap(-400) + 34, 1)]), WOOD, 5, 2.4)
    p.flat(cut([(-396, gap(-396) + 7, 1), (396, gap(396) + 7, 1), (396, gap(396) + 13, 1), (-396, gap(-396) + 13, 1)]), light(WOOD, .35))
    p.paper(box(-460, -44, 920, 38, 6), dark(WOOD, .1), 6, 2.6).flat(box(-456, -41, 912, 8, 3), light(WOOD, .3))
    for k in range(4):
        x = -300 + k * 200
        p.line([(x, -8), (x, 2), (x + 8, 8), (x + 12, 0)], '#5b6570', 5)
    p.paper(cut('-540,-40! -470,-170 -400,-214! 400,-214! 470,-170 540,-40! 500,-36 460,-52! -460,-52! -500,-36'), '#5f7288', 8, 3)
    for row in range(3):
        for k in range(-9 + row % 2, 10, 2): p.paper(disc(k * 50, -66 - row * 44, 47, 20), ('#6b8098', '#788da5')[row % 2], 2, 1.6)
    p.paper(cut('-470,-168 -404,-232! 404,-232! 470,-168 430,-148 380,-172 320,-146 250,-170 180,-148 100,-172 20,-150 -60,-172 -140,-148 -220,-170 -300,-146 -380,-170 -430,-150'), SNOW, 5, 2.4)
    for x, h in ((-494, 34), (-452, 52), (444, 44), (488, 30)): p.paper(cut([(x - 7, -42, 1), (x + 7, -42, 1), (x, -42 + h, 1)]), '#cfe4f2', 2, 1.4)
    p.save('bacon/eaves', joint=(0, 0))


def bacon():
    for i, long in enumerate(LENGTHS, 1):
        dice = random.Random(i)
        edge = [(-27, 12, 1), (27, 12, 1)]
        steps = round(long / 26)
        edge += [(27 + dice.uniform(-4, 3), 12 + (long - 12) * k / steps) for k in range(1, steps)] + [(24, long, 1), (-24, long, 1)]
        edge += [(-27 + dice.uniform(-3, 4), 12 + (long - 12) * k / steps) for k in range(steps - 1, 0, -1)]
        p = Picture().line([(0, 0), (-8, 14), (8, 20)], '#c9a06a', 5).line([(0, 0), (8, 14), (-8, 20)], '#c9a06a', 5)
        p.paper(cut(edge), '#b9483a', 4, 2.2)
        for x, w, tone in ((-14, 9, '#f6d9bd'), (4, 6, '#f9e6d0'), (17, 5, '#e8b79a')):
            p.line([(x + dice.uniform(-3, 3), 18 + (long - 26) * k / steps) for k in range(steps + 1)], tone, w)
        p.paper(disc(0, 20, 5), '#7a3a30', 0, 0).save(f'bacon/strip-{i}', joint=(0, 0))
    p = Picture().paper(box(-420, -9, 840, 17, 8), '#b98a56', 4, 2)
    for x in (-400, 400):
        p.paper(cut([(x - 9, -26, 1), (x + 9, -26, 1), (x + 12, 300, 1), (x - 12, 300, 1)]), '#a8784a', 4, 2)
    p.save('bacon/pole', joint=(0, 0))


def petals():
    for name, tones in (('pink', ('#f191a8', '#f9bccb', '#ee7f99')), ('yellow', ('#f3c04a', '#f9dc86', '#eeb03a')), ('blue', ('#7d8fd0', '#a9b6e6', '#6a7cc2'))):
        dice = random.Random(name)
        p, q = Picture(), Picture()
        for k in range(44):
            t = k / 44
            x, y = dice.gauss(0, 1) * 42 * (1 - t * .72), -t * 62 + dice.uniform(-5, 5)
            p.paper(leaf(max(-84, min(84, x)), y, dice.uniform(28, 38), 20, dice.uniform(-180, 0), 0), tones[k % 3], 1.5, 1.2)
        p.save(f'dye/{name}')
        for k in range(26):
            a, r = dice.uniform(0, 6.3), dice.random()**.5
            q.paper(leaf(86 * r * math.cos(a), 16 * r * math.sin(a), 26, 15, dice.uniform(0, 360), 0), tones[k % 3], 1, 1)
        q.save(f'dye/{name}-in-bowl')
    p = Picture().paper(cut('-130,-92! 130,-92! 112,-30 62,0! -62,0! -112,-30'), '#f1ede2', 7, 3).flat(cut('40,-6 96,-34 112,-86! 86,-86! 66,-36'), '#d9d0bd')
    p.line([(-116, -58), (-60, -44), (0, -40), (60, -44), (116, -58)], '#5f86b0', 7).paper(disc(0, -92, 130, 32), '#fbf8f0', 2, 2.4).flat(disc(0, -90, 114, 25), '#cfdfe2')
    p.flat(disc(-20, -92, 60, 8), '#e6f1f2').save('dye/bowl', foot=True)
    p = Picture().flat(disc(0, 0, 112, 24), '#a85aa0').flat(disc(-12, -3, 82, 14), '#c47abf').flat(disc(-30, -6, 34, 5), '#e2a9dd').save('dye/dye')
    p = Picture().paper(box(-7, -150, 14, 170, 6), '#b98a56', 3, 2).paper(disc(0, 20, 16, 11), '#a8784a', 2, 1.6).save('dye/stick', joint=(0, 20))


def cloud():
    storm_cloud([(-112, -16, 48), (110, -20, 54), (-52, -54, 60), (46, -62, 66), (-2, -28, 58)], [(-54, -56, 26), (50, -66, 30)], (-176, 180), 1).save('clouds/bigger')


def make(): eaves(), bacon(), petals(), cloud()
