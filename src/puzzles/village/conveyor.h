#pragma once
#include "engine/render/drawable.h"

/// A belt that carries things to the right. What has reached its end stops it, until somebody takes that off.
///     {"Puzzle.ConveyorView": {"moveSpeed": 0.8, "uvSpeed": 0.4, "imgTop": "Belt", "right": "End of the belt"}}
/// Things seem to slip unless `moveSpeed` is `uvSpeed` times the width of the strip's picture, in units. That picture
/// has to be one that repeats.
namespace Puzzle {

class ConveyorView : public Component {
public:
    float uvSpeed = 0.2f;                                 ///< Pictures of the strip in a second.
    float moveSpeed = 20;                                 ///< Units in a second.
    Ref<engine::Drawable> imgTop, imgButtom;              ///< The strip on its way there, and back below.
    Ref<Object> right, createPos;                         ///< Where it ends, and where things are put on it.
    std::shared_ptr<engine::Material> matTop, matButtom;  ///< Their own.
    std::vector<Ref<Object>> listItemsOnConveyor;
    bool isPlaying = false;

    void SetBegin(bool active) { isPlaying = active; }
    void AddItem(Ref<Object>, bool SetPosToCreate);
    void RemoveItem(Ref<Object>);

    void OnFirstFrame() override;
    void OnUpdate() override;
    void OnDisable() override { isPlaying = false; }
    DESCRIBE(ConveyorView, (Component),
             (uvSpeed, moveSpeed, imgTop, imgButtom, right, createPos, listItemsOnConveyor, isPlaying, SetBegin,
              AddItem, RemoveItem))
};

}  // namespace Puzzle
