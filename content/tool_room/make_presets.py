"""Packs what the tool room can load: three saved gardens and the beginnings of the 24 solar terms. Writes presets.txt."""
import base64, gzip, json, pathlib, re, struct

content = pathlib.Path(__file__).parents[1]
DAY = 864_000_000_000  # ticks
first = 638_447_616_000_000_000 + DAY // 3  # 4 March 2024, eight in the morning
pack, slots, descriptions = {}, {0: first}, []

def record(**values):
    return json.dumps({key: str(value) for key, value in values.items()}, separators=(", ", ":"))  # as the game writes it

def preset(slot, day, description, **records):
    slots[slot] = first + day * DAY
    descriptions.append(description)
    pack.update({f"{name}_{slot}": text for name, text in records.items()})

def table(name):
    return [line.split("\t") for line in (content / "tables" / name).read_text().splitlines()[1:]]

reached = [f"{row[0]}|0|1|{first + place * DAY}" for place, row in enumerate(table("achievements.tsv")) if place % 2 == 0]
pack["DemoData"] = record(Score=0, Name="Nobody")
preset(5, 30, "A full basket", DemoData=record(Score=50, Name="Lily"))
preset(2, 9, "The first eggs", DemoData=record(Score=20, Name="Bao"))
preset(7, 32, "Every second achievement", DemoData=record(Score=70, Name="Mei"),
       AchievementData=record(ListActievement=",".join(reached)))

# A term begins as in the main menu, where the scene's own record stands; the year around it is as far.
words = {row[0]: row[1] for row in table("language.tsv") if len(row) > 1}
menu = re.sub(r"(?m)^\s*//.*$", "", (content / "menu/terms.template.json").read_text())
panel = next(part["GameFlow.UITermsPanel"] for part in json.loads(menu)["parts"] if "GameFlow.UITermsPanel" in part)
seasons = ["Spring", "Summer", "Fall", "Winter"]
for term, scene in enumerate(panel["collectionDatas"]):
    season, chapter = divmod(term, 6)
    chapters = [f"{name}:6" for name in seasons[:season]] + [f"{seasons[season]}:{chapter}"]
    flow = record(DictTipIndex=",".join(chapters), DictTiptState=f"{seasons[season]}:1", LastScene=seasons[season],
                  SolarTermsStep=term + 1, SeasonStep=season + 1)
    preset(101 + term, 15 * term, words[f"SolarTerm{term + 1}"], CollectionData=scene, FlowData=flow)

pack["QvLocalDescKey"] = json.dumps({str(place + 1): text for place, text in enumerate(descriptions)})
pack["QvLocalTimeKey"] = ",".join(f"{slot}:{ticks}" for slot, ticks in slots.items())
text = json.dumps(pack).encode()
packed = base64.b64encode(struct.pack("<i", len(text)) + gzip.compress(text, mtime=0))
pathlib.Path(__file__).with_name("presets.txt").write_bytes(packed + b"\n")
