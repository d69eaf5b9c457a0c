#pragma once
#include "engine/render/camera.h"

namespace QvTool {

/// Tells, under a name, which point of the scene lies beneath a thing on a canvas. So things of the scene can fly
/// there:
///     {"QvTool.UIWorldPos": {"posName": "Bag"}}    and    UIWorldPos::GetPos("Bag", petal)
class UIWorldPos : public Component {
public:
    std::string posName = "new pos name";  ///< The last one of a name counts.
    engine::Vec3 curWorldPos;

    engine::Vec3 WorldPos() const { return curWorldPos; }
    void UpdatePos();

    static Ref<UIWorldPos> Get(const std::string& name);
    /// Where the target has to go. Its own place, if there is none of that name.
    static engine::Vec3 GetPos(const std::string& name, Ref<Object> target);
    static engine::Vec3 ConvertToWorldPos(const engine::Camera& camera, engine::Vec2 screenPosition, float z) {
        return camera.ToScene(screenPosition, z);
    }
    static void AddToDict(const std::string& name, Ref<UIWorldPos>);
    static void RemoveToDict(const std::string& name);

    void OnCreate() override;
    void OnUpdate() override { UpdatePos(); }
    void OnDestroy() override { RemoveToDict(posName); }

private:
    engine::Vec3 prePos, preCamPos;
    DESCRIBE(UIWorldPos, (Component), (posName, curWorldPos, UpdatePos))
};

}  // namespace QvTool
