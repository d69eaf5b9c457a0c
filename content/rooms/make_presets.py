"""Packs how far the year has come for the main menu behind the list of rooms: content/rooms/presets.txt."""
import base64, gzip, json, pathlib, struct

def record(**values):
    return json.dumps({key: str(value) for key, value in values.items()}, separators=(", ", ":"))  # as the game writes it

first = 638_447_904_000_000_000  # 4 March 2024, eight in the morning, in ticks
pack = {
    "FlowData_1": record(LastScene="Spring", SolarTermsStep=8, SeasonStep=2),
    "FlowData_2": record(LastScene="Spring", SolarTermsStep=24, SeasonStep=4),
    "QvLocalDescKey": json.dumps({"1": "PresetSummer", "2": "PresetYear"}),
    "QvLocalTimeKey": f"1:{first},2:{first}"}
text = json.dumps(pack).encode()
packed = base64.b64encode(struct.pack("<i", len(text)) + gzip.compress(text, mtime=0))
pathlib.Path(__file__).with_name("presets.txt").write_bytes(packed + b"\n")
