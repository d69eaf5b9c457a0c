"""What villagers wish for, small enough for a speech bubble. The things themselves are drawn before."""
from paper import *


def make():
    bed = cut('-78,40! -66,18 0,12 66,18 78,40! 40,50 -40,50')
    p = Picture().paper(bed, '#a06c48', 3, 1.8)
    for y in (24, 33, 42): p.line([(-58, y), (0, y - 4), (58, y)], '#cf9b70', 3.5)
    p.add(drawn['items/Rake'], 4, -18, .86).save('tips/pazi')
    p = Picture().paper(bed, '#a06c48', 3, 1.8)
    for x in (-44, 0, 44): p.flat(disc(x, 29, 13, 5), '#7d5238')
    p.add(drawn['items/Seed'], -30, -24, .72)
    for x, y, a in ((26, -34, 30), (44, -12, 70), (50, 16, 100), (22, 4, 60)):
        p.paper(leaf(x - 8, y, 22, 13, a, 0), '#fbe7b2', 2.5, 1.5)
    p.save('tips/zhongzi')
    p = Picture().add(drawn['items/MudCow'], 4, -6, .98)
    for x, y, r in ((-62, 44, 12), (-42, 52, 8), (66, 46, 10)):
        p.paper(puff(x, y, r, r * .7, 6, .1, r), '#a8704c', 2, 1.4)
    p.save('tips/sp_mudcow')
    p = Picture().paper(bed, '#a06c48', 3, 1.8).add(drawn['items/Mooli'], 2, -14, .9).save('tips/SS_Mooli')
    p = Picture().paper(box(-62, -60, 124, 120, 6), '#8a5a40', 4, 2).flat(box(-53, -51, 106, 102), '#ffe2a6')
    for k in (-18, 18): p.line([(k, -50), (k, 50)], '#b98052', 4).line([(-52, k), (52, k)], '#b98052', 4)
    p.add(drawn['items/Papercut'], 0, 0, .76).save('tips/tiechun')
