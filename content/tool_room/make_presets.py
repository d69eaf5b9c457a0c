"""Packs the saved gardens of the tool room: content/tool_room/presets.txt."""
import base64, gzip, json, pathlib, struct

def record(score, name):
    return json.dumps({"Score": str(score), "Name": name}, separators=(", ", ":"))  # as the game writes it

DAY = 864_000_000_000  # ticks
first = 638_447_616_000_000_000 + DAY // 3  # 4 March 2024, eight in the morning
rows = (pathlib.Path(__file__).parents[1] / "tables/achievements.tsv").read_text().splitlines()[1:]
reached = [f"{row.split(chr(9))[0]}|0|1|{first + place * DAY}" for place, row in enumerate(rows) if place % 2 == 0]
pack = {
    "DemoData": record(0, "Nobody"), "DemoData_5": record(50, "Lily"), "DemoData_2": record(20, "Bao"),
    "DemoData_7": record(70, "Mei"), "AchievementData_7": json.dumps({"ListActievement": ",".join(reached)}),
    "QvLocalDescKey": json.dumps({"1": "A full basket", "2": "The first eggs", "3": "Every second achievement"}),
    "QvLocalTimeKey": f"0:{first},5:{first + 30 * DAY},2:{first + 9 * DAY},7:{first + 32 * DAY}"}
text = json.dumps(pack).encode()
packed = base64.b64encode(struct.pack("<i", len(text)) + gzip.compress(text, mtime=0))
pathlib.Path(__file__).with_name("presets.txt").write_bytes(packed + b"\n")
