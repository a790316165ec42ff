#pragma once
#include "core/App.hpp"
#include "engine/Component.hpp"
#include "engine/draw/LookShader.hpp"
#include "engine/SceneFields.hpp"

namespace App
{

// Looks that the graphics card learns to draw at once: {"Looks": [["Glow"], ["Glow", "SoftMask"]]}
struct ShaderVariantCollection
{
    std::vector<std::vector<LookShader::Feature>> Looks;

    bool IsWarmedUp() const;
    void WarmUp() const;
    void Bind(SceneFields& fields) { fields.Bind(NAMED(Looks)); }
};

// What should be drawn without a hitch when it is first seen.
class ShaderWarmUpSetting final : public Component
{
public:
    std::vector<ShaderVariantCollection> VariantCollectionList;

    Routine WarmUp() const; // one collection a frame

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(VariantCollectionList)); }
};

} // namespace App
