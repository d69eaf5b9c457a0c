#pragma once
#include "animation/tweener.h"
#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "engine/ui/image.h"
#include "tool_core/range_float.h"

namespace QvTool {

/// A picture whose edges slide, so that it leans: a leaf in the wind.
class SkewedImage : public engine::Image {
public:
    float top = 0;     ///< How far the upper edge slides to the right,
    float buttom = 0;  ///< the lower one to the left,
    float left = 0;    ///< the left one down
    float right = 0;   ///< and the right one up.

    std::array<engine::Vec2, 4> Corners() const;  ///< From the lower left clockwise, in the object's own units.
    void Paint(engine::DrawList&, const engine::Colour& painted) const override;
    DESCRIBE(SkewedImage, (Image), (top, buttom, left, right))
};

/// Slides one edge.
class SkewTweener : public QvTweener<SkewedImage, float> {
public:
    enum class SkewType { Top, Buttom, Left, Right };
    BOOST_DESCRIBE_NESTED_ENUM(SkewType, Top, Buttom, Left, Right)
    SkewType skewType = SkewType::Top;

protected:
    float Read(SkewedImage& image) const override { return Edge(image); }
    void Write(SkewedImage& image, const float& value) override { Edge(image) = value; }

private:
    float& Edge(SkewedImage&) const;
    using Base = QvTweener<SkewedImage, float>;
    DESCRIBE(SkewTweener, (Base), (skewType))
};

/// Lets the tweener on its object sway for ever, now and then as in a gust.
class SkewTweenAnim : public Component {
public:
    struct AnimParam {
        RangeFloat rangeFrom, rangeTo, rangeDuration;
        engine::Curve curve = engine::Curve::Linear(0, 0, 1, 1);
        DESCRIBE(AnimParam, (), (rangeFrom, rangeTo, rangeDuration, curve))
    };
    float percnetToNext = 50;  ///< The chance of a gust each time it returns. No gust follows another.
    AnimParam sourceAnim{{-11, -9}, {9, 11}, {2.5f, 3.5f}};
    AnimParam percentAnim{{-20, -15}, {15, 20}, {1.2f, 1.8f}};  ///< The gust.
    float switchTime = 0.25f;                                   ///< From one to the other, in seconds.

    void Check();
    void Launch(const AnimParam&);
    void SetTweener(const AnimParam&);
    void OnFirstFrame() override;

private:
    Ref<SkewTweener> mTweener;
    bool curIsNext = false;  // the gust blows
    DESCRIBE(SkewTweenAnim, (Component), (percnetToNext, sourceAnim, percentAnim, switchTime))
};

/// A picture that is touched only inside the outline of the polygon collider on its object.
class UIPolygonImage : public engine::Image {
public:
    bool IsHit(engine::Vec2 screenPoint) const override;

private:
    mutable Ref<engine::PolygonCollider> polygon;
    DESCRIBE(UIPolygonImage, (Image), ())
};

/// Scrolls what a picture shows. The picture must be one that repeats.
class UIImageAutoUV : public Component {
public:
    Ref<engine::Image> image;
    float speedX = 0.2f, speedY = 0.2f;  ///< Pictures a second.

    void OnFirstFrame() override;
    void OnUpdate() override;

private:
    std::shared_ptr<engine::Material> tmpMat;
    DESCRIBE(UIImageAutoUV, (Component), (image, speedX, speedY))
};

}  // namespace QvTool

/// Scrolls several pictures alike.
class UIImageOffset : public Component {
public:
    std::vector<Ref<engine::Image>> imgs;
    engine::Vec2 changeSpeed;
    bool ignoreTimeScale = false;  ///< True: the game clock.
    bool isAtlasSprite = false;    ///< Without a meaning here: pictures that repeat are never on an atlas.

    void OnFirstFrame() override;
    void OnUpdate() override;
    DESCRIBE(UIImageOffset, (Component), (imgs, changeSpeed, ignoreTimeScale, isAtlasSprite))
};

/// Shows one cell of a sheet of pictures, counted from the upper left.
class UIImageSlice : public Component {
public:
    Ref<engine::Image> image;
    int sumRow = 1, sumCol = 1;  ///< Cells side by side and one above the other.
    int curRow = 1, curCol = 1;

    float xTiling() const { return 1 / float(sumRow); }
    float yTiling() const { return 1 / float(sumCol); }
    static engine::Vec2 CalcOffset(int sr, int sc, int cr, int cc);  ///< Counted from the lower left.
    static engine::Vec2 CalcOffsetFromLeftTop(int sr, int sc, int cr, int cc);
    void Refersh();
    void SetUpDefaults() override { image = object().Get<engine::Image>(); }
    DESCRIBE(UIImageSlice, (Component), (image, sumRow, sumCol, curRow, curCol, Refersh))
};

/// Pictures that an animator leafs through: the ends of a pipe.
class ImageFrameCtrl : public Component {
public:
    Ref<engine::Animator> animator;
    std::vector<Ref<engine::Image>> imgs;  ///< Of its object and below.

    void PlayAnim();  ///< And shows them.
    void StopAnim() { animator->SetEnabled(false); }
    void HideAll();
    void SetSprite(int index, std::shared_ptr<engine::Sprite>);
    void SetUpDefaults() override;
    DESCRIBE(ImageFrameCtrl, (Component), (animator, imgs, PlayAnim, StopAnim, HideAll))
};
