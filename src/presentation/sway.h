#pragma once
#include "engine/render/sprite_renderer.h"
#include "tool_core/scene/singleton.h"

/// How far and how fast something sways in the wind.
struct Wave {
    float horizontal = 0, speed = 1;
    void WriteTo(engine::ShaderValues&) const;
    static Wave Of(const engine::ShaderValues&);
};

/// A wave of its own for each: neighbours don't sway in step. The ranges suit grass; what is tall needs less.
template<class Base>
class Waving : public Base {
public:
    float horIniMin = 0.15f, horInitMax = 0.2f;    ///< How far: "_Horizontal".
    float upspdIniMin = 0.7f, upspdIniMax = 1.1f;  ///< How fast: "_UpdateSpeed".

protected:
    Wave DrawWave() const;
    DESCRIBE(Waving, (Base), (horIniMin, horInitMax, upspdIniMin, upspdIniMax))
};

/// Gives a picture a material of its own as soon as it is there.
class SprInstanceMat : public Component {
public:
    Ref<engine::SpriteRenderer> spr;              ///< By default its own.
    std::shared_ptr<engine::Material> sourceMat;  ///< What it is a copy of; by default what the picture wears.

    virtual void ResetMat() {}  ///< Fills the new material.
    virtual void SetSprMat(std::shared_ptr<engine::Material>);
    virtual std::shared_ptr<engine::Material> GetMaterial() { return sourceMat->Copy(); }
    void FindSpr();

    void SetUpDefaults() override;
    void OnFirstFrame() override;
    void OnDestroy() override;
    DESCRIBE(SprInstanceMat, (Component), (spr, sourceMat, ResetMat))
};

/// A plant in the wind.
///     {"engine.SpriteRenderer": {"sprite": "spring/bamboo-1"}},
///     {"PlantWaveView": {"horIniMin": 0.08, "horInitMax": 0.12}}
class PlantWaveView : public Waving<SprInstanceMat> {
public:
    void ResetMat() override;

protected:
    void WarnOfMissing() const;
    DESCRIBE(PlantWaveView, (Waving<SprInstanceMat>), ())
};

/// Several pictures that sway as one.
class MultiWaveView : public Waving<Component> {
public:
    std::vector<Ref<engine::SpriteRenderer>> sprites;
    std::shared_ptr<engine::Material> sourceMat;
    void ResetMat();
    void OnFirstFrame() override { ResetMat(); }
    DESCRIBE(MultiWaveView, (Waving<Component>), (sprites, sourceMat, ResetMat))
};

/// A tree with a picture for each of two seasons: when they change, it sways on as before.
class TreeWaveView : public Waving<Component> {
public:
    Ref<engine::SpriteRenderer> season1Spr, season2Spr;
    std::shared_ptr<engine::Material> sourceMat;
    void ResetMat();
    void OnFirstFrame() override { ResetMat(); }
    DESCRIBE(TreeWaveView, (Waving<Component>), (season1Spr, season2Spr, sourceMat, ResetMat))
};

/// Writes one value of a picture's material whenever it changes: by clips, machines and wiring.
class Ef_SetSprRenMatFloat : public Component {
public:
    Ref<engine::SpriteRenderer> sr;  ///< By default its own.
    std::string paramName = "_HorizontalSkew";
    float mPar = 0;   ///< As last written.
    float param = 0;  ///< As wanted.

    float Param() const { return param; }
    void SetParam(float);
    void SetParam();  ///< Writes it in any case.

    void SetUpDefaults() override { sr = object().Get<engine::SpriteRenderer>(); }
    void OnLateUpdate() override { SetParam(param); }
    DESCRIBE(Ef_SetSprRenMatFloat, (Component), (sr, paramName, mPar, param, (void(float))SetParam))
};

namespace GameFlow {

/// A second picture that sways in step with the first.
class PlantWaveView2 : public PlantWaveView {
public:
    Ref<engine::SpriteRenderer> spr2;
    void SetSprMat(std::shared_ptr<engine::Material>) override;
    void ResetMat() override;
    DESCRIBE(PlantWaveView2, (PlantWaveView), (spr2))
};

/// For meadows: all that show the same picture in the same material share one copy of it. Only the picture for which it
/// was made sways with values of its own.
class MatInstanceCtrl : public Singleton_Dynamic<MatInstanceCtrl> {
public:
    using Renderer = Ref<engine::SpriteRenderer>;
    using Material = std::shared_ptr<engine::Material>;

    struct WaveMatPool {
        Material sourceMat;
        float horIniMin = 0, horInitMax = 0, upspdIniMin = 0, upspdIniMax = 0;
        std::shared_ptr<engine::Sprite> sprite;
        Material shareMat;
        engine::ShaderValues props;  ///< Of the first picture.

        void SetMat(engine::SpriteRenderer& first, const Wave&);
        const Material& GetMat() const { return shareMat; }
    };
    std::vector<WaveMatPool> curWaveMatPoolList;

    static void SetPlantWaveMaterial(Renderer, Material source, float horIniMin, float horInitMax, float upspdIniMin,
                                     float upspdIniMax);
    static void SetPlantWaveMaterial(Renderer, Material source, Material target);  ///< Sways like `target`.
    static bool UseOnEditor();

    void SetWaveMat(Renderer, Material source, float horIniMin, float horInitMax, float upspdIniMin, float upspdIniMax);
    void SetWaveMat(Renderer, Material source, Material target);

private:
    bool TakesPooled(Renderer, const Material& source) const;
    DESCRIBE(MatInstanceCtrl, (Singleton_Dynamic<MatInstanceCtrl>), ())
};

}  // namespace GameFlow
