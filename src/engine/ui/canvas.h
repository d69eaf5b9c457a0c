#pragma once
#include "engine/object/around.h"
#include "engine/render/camera.h"
#include "engine/render/drawable.h"
#include "engine/render/material.h"
#include "engine/ui/ui_rect.h"

namespace engine {

enum class CanvasKind {
    Overlay,  ///< Lies over the window.
    Camera,   ///< Lies over what a camera shows.
    World     ///< Stands in the scene like any other thing.
};
BOOST_DESCRIBE_ENUM(CanvasKind, Overlay, Camera, World)

/// Everything below it is UI. An overlay canvas is always 1080 units high, as wide as the window allows, and one unit
/// of the scene there is one window pixel, counted from the lower left. Disabled, it hides what it holds without
/// switching it off. A canvas inside another one draws with it, unless it has a sorting of its own: then masks around
/// it don't cut it either.
class Canvas : public Surrounding<Canvas> {
public:
    static constexpr float height = 1080;
    static constexpr bool countsWhenOff = true;

    CanvasKind kind = CanvasKind::Overlay;
    Ref<Camera> camera;  ///< For the kinds Camera and World; none: the scene camera.
    bool overridesSorting = false;
    SortingLayer sortingLayer;
    int sortingOrder = 0;

    static Vec3 ToScene(const Object&, Vec2 screenPoint);  ///< The point of the object's plane under a window pixel.
    static Vec2 ToScreen(const Object&, Vec3 scenePoint);
    static void FitAll();  ///< To the window, and to the cameras that have moved. In every frame, before the layout.

    /// Whether the upper one covers it where they overlap. Canvases lie over the rest of the scene.
    static bool LiesBeneath(const Object& lower, const Object& upper);

    const Canvas& Root() const;
    Ref<Camera> SeenBy() const;  ///< The camera that shows it; none for an overlay.
    void OnCreate() override;
    void OnDestroy() override;
    void SetUpDefaults() override;
    DESCRIBE(Canvas, (Surrounding<Canvas>), (kind, camera, overridesSorting, sortingLayer, sortingOrder))
};

/// Opacity and touchability of everything below.
class CanvasGroup : public Surrounding<CanvasGroup> {
public:
    float alpha = 1;
    bool interactable = true;  ///< Controls below answer.
    bool takesPointer = true;  ///< Off: the pointer passes through.
    bool ignoresParents = false;
    CanvasGroup* Above() const { return ignoresParents ? nullptr : Outer(); }  ///< The next one that counts as well.
    DESCRIBE(CanvasGroup, (Surrounding<CanvasGroup>), (alpha, interactable, takesPointer, ignoresParents))
};

/// What lies outside its rectangle is neither seen nor touched.
class Mask : public Surrounding<Mask> {
public:
    DESCRIBE(Mask, (Surrounding<Mask>), ())
};

/// Anything that a canvas paints: pictures, texts.
class Graphic : public Component {
public:
    Colour colour;
    bool takesPointer = true;  ///< Off: the pointer passes through.
    MaterialSlot material;
    bool greyed = false;
    Colour shadow{0, 0, 0, 0};  ///< With opacity: a copy of its shape in this colour lies beneath it...
    Vec2 shadowOffset{3, -3};   ///< ...so far away.
    Colour tint;                ///< Times the colour; controls show their state by it.
    bool marked = false;        ///< Lies on a bright paper edge of its own shape: the control that the player has now.

    void SetUpDefaults() override { Area(); }
    void OnEnable() override;
    void OnDisable() override;

    UIRect& Area() const;
    virtual Vec2 PreferredSize() const { return {}; }  ///< What a layout gives it if it can.
    virtual bool TakeChange() { return false; }        ///< Whether that may have changed since last asked.
    virtual bool IsHit(Vec2 /*screenPoint*/) const { return true; }  ///< Asked for points inside the rectangle.
    virtual void Paint(DrawList&, const Colour&) const = 0;          ///< In scene units of its canvas.

    float GroupAlpha() const;
    float Grey() const { return greyed ? 1 : material.Get().GetFloat("_GrayScale"); }
    std::optional<Rect> Clip() const;  ///< The part of the scene that masks leave visible.
    Around<Canvas> canvas;
    Around<CanvasGroup> group;
    Around<Mask> mask;

    DESCRIBE(Graphic, (Component), (colour, takesPointer, material, greyed, shadow, shadowOffset))
};

const std::vector<Graphic*>& Graphics();  ///< All that are on.

std::vector<const Graphic*> SortedGraphics();  ///< All that canvases show, from back to front.

void DrawCanvases();  ///< Over what the cameras have drawn.

}  // namespace engine
