"""Two clouds of summer, whole: thunder with his drums, and lightning. No two pieces of them look alike."""
import math, random
from paper import *

VIEW = (-320, -320, 320, 320)


def sky(tones, seed):
    """Layers of paper sky, with rain that is longer and denser towards the lower right."""
    p, dice = Picture().flat(box(-330, -330, 660, 660), tones[0]), random.Random(seed)
    for i, tone in enumerate(tones[1:], 1):
        y = -330 + i * 150
        p.paper(cut([(-360, y + 40 * math.sin(i), 1), (-160, y - 46 + i * 14), (60, y + 40 - i * 9), (250, y - 30), (360, y + 20, 1), (360, 400, 1), (-360, 400, 1)]), tone, 5, 0)
    for i in range(90):
        x, y = dice.uniform(-316, 316), dice.uniform(-300, 300)
        length = 16 + (x + y + 640) / 40
        p.line([(x, y), (x - length * .3, y + length)], '#dcecf4', 3, .75)
    return p


def cloud(p, x, y, size, tones, seed):
    for i, tone in enumerate(tones): p.paper(puff(x + i * 9 * size, y + i * 16 * size, (190 - i * 34) * size, (118 - i * 24) * size, 9, .16, seed + i), tone, 6, 2)
    return p


def swirl(p, x, y, r, tone):
    return p.line([(x + r * (1 - t / 26) * math.cos(t / 3.2), y + r * (1 - t / 26) * math.sin(t / 3.2)) for t in range(24)], tone, 6)


def thunder():
    p = sky(('#8fa6c8', '#7d93b8', '#6b80a6', '#5a6e94'), 3)
    cloud(p, 0, -10, 1.25, ('#e8edf6', '#cfd8ea', '#b4c1da'), 4)
    for x, y, r in ((-150, -40, 44), (140, -66, 34)): swirl(p, x, y, r, "#8da0c4")
    for x, y, r, tone in ((-222, -214, 52, '#d6503f'), (-62, -250, 44, '#e88a3a'), (98, -246, 48, '#d6503f'), (236, -196, 40, '#e88a3a'), (-248, 210, 46, '#e8b23a'), (232, 222, 54, '#d6503f')):
        p.paper(disc(x, y, r), '#7a4a34', 5, 2).paper(disc(x, y, r * .82), '#fbe7c3', 2, 1.4).flat(disc(x, y, r * .4), tone)
        for a in range(0, 360, 45): p.flat(disc(x + r * .91 * math.cos(math.radians(a)), y + r * .91 * math.sin(math.radians(a)), 3.5), '#f4d27a')
    p.flat(disc(-46, 6, 13), '#4a4a6a').flat(disc(52, 4, 13), '#4a4a6a').line([(-22, 40), (4, 52), (32, 38)], '#4a4a6a', 7)
    p.flat(disc(-84, 34, 19, 12), '#f0b4b0').flat(disc(92, 32, 19, 12), '#f0b4b0')
    p.paper(leaf(-120, 250, 120, 40, 8), '#5f8f6a', 4, 2).paper(leaf(30, 262, 150, 46, -10), '#6f9f74', 4, 2).save('jigsaw/thunder', view=VIEW)


def lightning():
    p = sky(('#5f5b8c', '#544f7e', '#4a456f', '#3f3b60'), 8)
    for x, y, size, seed in ((-150, -190, .72, 2), (160, -150, .86, 6), (-190, 60, .5, 9)): cloud(p, x, y, size, ('#c9c3e2', '#aca5cf', '#908abb'), seed)
    for x, y, r in ((-190, -200, 28), (120, -170, 34), (220, -130, 24), (-200, 56, 20)): swirl(p, x, y, r, '#7670a4')
    p.paper(cut('20,-110! 96,-104! 40,10! 104,16! -40,250! 6,80! -58,74!'), '#ffd65a', 7, 2.4)
    p.paper(cut('-206,108! -166,112! -190,168! -158,172! -224,276! -208,206! -238,202!'), '#ffe28a', 5, 2)
    p.paper(cut('214,-40! 250,-34! 232,20! 262,26! 198,132! 214,62! 184,58!'), '#fff0b8', 5, 2)
    for i, (x, tone) in enumerate(((-250, '#2f4a4a'), (-90, '#35564f'), (90, '#2f4a4a'), (244, '#3b6156'))):
        p.paper(leaf(x, 330, 120 + i * 22, 76, -80 - i * 7), tone, 4, 1.6)
    for x, y in ((-40, -270), (60, -284), (288, -270), (-288, -60), (150, 220), (90, 170), (286, 190)): p.paper(cut('0,-12! 4,-4 12,0! 4,4 0,12! -4,4 -12,0! -4,-4'), '#fff6d0', 2, 0)
    p.save('jigsaw/lightning', view=VIEW)


def seam():
    """Torn paper around a piece."""
    p, dice = Picture(), random.Random(5)
    for side in range(4):
        edge = [(i * 14 - 98, -97 + dice.uniform(0, 5)) for i in range(15)]
        for _ in range(side): edge = [(-y, x) for x, y in edge]
        p.line(edge, '#fdf3dc', 7)
    p.save('jigsaw/seam', view=(-100, -100, 100, 100))


def make(): thunder(), lightning(), seam()
