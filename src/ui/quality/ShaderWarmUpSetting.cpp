/*
 * Prepares the shaders for the listed looks, at most one collection per frame, and passes over
 * those that are ready.
 */
#include "ui/quality/ShaderWarmUpSetting.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(ShaderWarmUpSetting)

namespace
{

LookShader::Features Together(const std::vector<LookShader::Feature>& look)
{
    LookShader::Features features = 0;
    // One bit per feature, so order and repeats don't matter: values 0 and 3 give 1 + 8 = 9.
    for (const LookShader::Feature feature : look)
        features |= 1u << int(feature);
    return features;
}

} // namespace

bool ShaderVariantCollection::IsWarmedUp() const
{
    return std::all_of(
        Looks.begin(), Looks.end(), [](const auto& look) { return LookShader::IsReady(Together(look)); });
}

void ShaderVariantCollection::WarmUp() const
{
    for (const auto& look : Looks)
        LookShader::Prepare(Together(look));
}

Routine ShaderWarmUpSetting::WarmUp() const
{
    // Walks a copy, because the routine pauses between collections and the list could change
    // meanwhile.
    for (const ShaderVariantCollection& collection : std::vector(VariantCollectionList))
        if (!collection.IsWarmedUp())
        {
            collection.WarmUp();
            co_yield Frame{};
        }
}

} // namespace App
