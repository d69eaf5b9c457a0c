"""What villagers wish for, small enough for a speech bubble. The things themselves are drawn before."""
from paper import *
from spring_houses import door


def make():
    bed = cut('-78,40! -66,18 0,12 66,18 78,40! 40,50 -40,50')
    p = Picture().paper(bed, '#a06c48', 3, 1.8)
    for y in (24, 33, 42): p.line([(-58, y), (0, y - 4), (58, y)], '#cf9b70', 3.5)
    p.add(drawn['items/Rake'], 4, -18, .86).save('tips/pazi')
    p = Picture().paper(bed, '#a06c48', 3, 1.8)
    for x in (-44, 0, 44): p.flat(disc(x, 29, 13, 5), '#7d5238')
    for x, y in ((0, -36), (-44, -14), (44, -14)): p.add(drawn['items/Seed'], x, y, .62)
    p.save('tips/zhongzi')
    p = Picture().add(drawn['items/MudCow'], 4, -6, .98)
    for x, y, r in ((-62, 44, 12), (-42, 52, 8), (66, 46, 10)):
        p.paper(puff(x, y, r, r * .7, 6, .1, r), '#a8704c', 2, 1.4)
    p.save('tips/sp_mudcow')
    p = Picture().paper(bed, '#a06c48', 3, 1.8).add(drawn['items/Mooli'], 2, -14, .9).save('tips/SS_Mooli')
    door(Picture(), 0, 104, 112, 62).add(drawn['items/Papercut'], 0, -12, .64).save('tips/tiechun')
    for tip, thing in (('SS_Kate', 'Kate'), ('SS_Lollipop', 'Lollipop'), ('yanzi', 'Swallow')):
        Picture().add(drawn['items/' + thing], 0, 0, .95).save('tips/' + tip)
