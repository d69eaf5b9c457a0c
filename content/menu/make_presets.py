"""Plays spring and writes into terms.template.json what each of its solar terms begins with. Wants a built game."""
import json, pathlib, re, subprocess, tempfile

root = pathlib.Path(__file__).parents[2]
menu = root / "content/menu/terms.template.json"
every_player_has_his_own = {"DictPuzzleRandom", "HintViewIds", "CameraPosX", "CameraPosY", "CameraZoom"}
# Where each term opens: at its first wish.
views = (-0.6, -3.4), (-13.5, -6), (22, -7), (-7, -4.5), (7, -9), (-1, -4.5)
# The story is told; what a player may leave out is still there for him.
still_to_do = ("S_Place_", "S_HenAndEgg", "S_YT", "SleepBug", "Shiitake", "StickyRiceBun", "S_LargeLeaf", "S_LeafHeap", "T_Stone")

def put_tokens_into_the_stone(left):
    owned = left["DictOwnedItems"].split(",")
    tokens = [one for one in owned if one.endswith("Token:1")]
    left["DictOwnedItems"] = ",".join(one.replace("Token:1", "Token:0") for one in owned)
    left["DictUsedItems"] += "".join("," + token for token in tokens)
    left["DictCount"] = ",".join([*filter(None, [left.get("DictCount")]), f"Spring_Drop_Token:{len(tokens)}"])

def play(script, folder, view):
    subprocess.run([root / "build/play/game", "--offscreen", "--data", folder, "--script", script], cwd=root, check=True,
                   stdout=subprocess.DEVNULL, stderr=subprocess.DEVNULL)
    record = re.search(r"^text\tCollectionData\t(.*)$", (folder / script.stem / "progress.txt").read_text(), re.M)
    left = {key: text for key, text in json.loads(record[1]).items() if text and key not in every_player_has_his_own}
    for key in "DictMark", "DictOwnedItems", "DictCount":
        left[key] = ",".join(one for one in left.get(key, "").split(",") if not one.startswith(still_to_do))
    put_tokens_into_the_stone(left)
    left["CameraPosX"], left["CameraPosY"] = map(str, view)
    left["CameraZoom"] = "0"  # the scene's own
    return json.dumps(left, ensure_ascii=False)

with tempfile.TemporaryDirectory() as folder:
    starts = [play(root / f"tests/play/spring-{term}.script", pathlib.Path(folder), view) for term, view in enumerate(views)][1:]
lines = menu.read_text().splitlines()
first = next(number for number, line in enumerate(lines) if '"collectionDatas"' in line) + 2  # the first term is a new game
lines[first:first + len(starts)] = [f"       {json.dumps(start, ensure_ascii=False)}," for start in starts]
menu.write_text("\n".join(lines) + "\n")
