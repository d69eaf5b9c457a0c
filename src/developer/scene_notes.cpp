// What the tools of scene authors leave on objects. The running game takes no notice of it, but for the last one.
#include "animation/motion_path.h"
#include "engine/names/register.h"
#include "engine/render/camera.h"
#include "engine/render/sprite.h"
#include "presentation/figure_facing.h"
#include "puzzles/framework/grid.h"
#include "tool_core/range_float.h"

class TestEditorWP : public Component {
    Ref<Object> TestResManager;
    std::string audioName;
    DESCRIBE(TestEditorWP, (Component), (TestResManager, audioName))
};
class TestSortLayer : public Component {
    DESCRIBE(TestSortLayer, (Component), ())
};
class ItemAutoMaker : public Component {
    Ref<Object> prefab;
    bool isReplace = false;
    DESCRIBE(ItemAutoMaker, (Component), (prefab, isReplace))
};
class E_FSMLooker : public Component {
    DESCRIBE(E_FSMLooker, (Component), ())
};
class E_ReplacePrefab : public Component {
    DESCRIBE(E_ReplacePrefab, (Component), ())
};
class TestCapture : public Component {
    bool useSceneCamera = false;
    Ref<engine::Camera> cam;
    int width = 1920, height = 1080;
    void DoCapture() {}  // only tools take pictures this way; the game does by engine/application
    void SetUpDefaults() override {
        cam = object().Get<engine::Camera>();
        if (!cam) cam = engine::Camera::Main();
    }
    DESCRIBE(TestCapture, (Component), (useSceneCamera, cam, width, height, DoCapture))
};

REGISTER(TestEditorWP)
REGISTER(TestSortLayer)
REGISTER(ItemAutoMaker)
REGISTER(E_FSMLooker)
REGISTER(E_ReplacePrefab)
REGISTER(TestCapture)

/// A board on which somebody tries how its cells are cut apart.
namespace Puzzle {

class SObj_DebugGrid : public SObj_BaseGrid {
    struct Element : BaseElement {
        int number = 0;
        bool isEmpty = false;
        DESCRIBE(Element, (BaseElement), (number, isEmpty))
    };
    struct Point {
        int row = 0, col = 0;
        DESCRIBE(Point, (), (row, col))
    };
    struct Line {
        std::vector<Point> points;
        DESCRIBE(Line, (), (points))
    };
    std::vector<Element> elements;
    std::vector<Point> points;
    Line line;
    DESCRIBE(SObj_DebugGrid, (SObj_BaseGrid), (elements, points, line))
};
REGISTER(Puzzle::SObj_DebugGrid)

}  // namespace Puzzle

namespace QvTool {

class QvTestRectTransform : public Component {
    float lineLenght = 0.4f;
    DESCRIBE(QvTestRectTransform, (Component), (lineLenght))
};
class Demo_QvSceneEditor : public Component {
    std::vector<Ref<Object>> objs;
    engine::Vec3 center;
    DESCRIBE(Demo_QvSceneEditor, (Component), (objs, center))
};

namespace Demo {
class Demo_SpriteSelectorWidget : public Component {
    int index = 0;
    std::vector<std::shared_ptr<engine::Sprite>> sprites;
    DESCRIBE(Demo_SpriteSelectorWidget, (Component), (index, sprites))
};
class TestDataStructure : public Component {
    RangeFloat range;
    DESCRIBE(TestDataStructure, (Component), (range))
};
}  // namespace Demo

/// Leads a figure along a path by hand: wherever `curUv` is put, it stands there and looks the way it came.
class FollowMotionPathTester : public Component {
    float curUv = 0, preUv = 0;
    Ref<FollowMotionPath> posTarget;
    Ref<FollowRotMotionPath> rotTarget;
    Ref<Sprite2dTransF> Sprite2dTransFScript;

    void OnUpdate() override {
        if (curUv == preUv) return;
        if (posTarget) posTarget->Follow(curUv);
        if (rotTarget) rotTarget->Follow(curUv, curUv > preUv);
        if (Sprite2dTransFScript) Sprite2dTransFScript->UpdateCurrent();
        preUv = curUv;
    }
    DESCRIBE(FollowMotionPathTester, (Component), (curUv, preUv, posTarget, rotTarget, Sprite2dTransFScript))
};

REGISTER(QvTool::QvTestRectTransform)
REGISTER(QvTool::Demo_QvSceneEditor)
REGISTER(QvTool::Demo::Demo_SpriteSelectorWidget)
REGISTER(QvTool::Demo::TestDataStructure)
REGISTER(QvTool::FollowMotionPathTester)

}  // namespace QvTool
