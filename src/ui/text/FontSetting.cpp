#include "ui/text/FontSetting.hpp"

namespace App
{

HOVRA_COMPONENT(FontSetting)
HOVRA_COMPONENT(RichTextSetter)

namespace
{

std::optional<TextLook> LookOf(std::string_view materialName)
{
    const auto setting = FontSetting::Instance();
    FontMaterial material;
    if (!setting || !setting->FontMaterials() || !setting->FontMaterials()->TryGetMaterial(materialName, material))
        return std::nullopt;
    return material;
}

[[maybe_unused]] const bool IsKnownToTexts = (FindTextLook = &LookOf, true);

} // namespace

bool FontSetting::HasFontAsset(std::string_view name) const
{
    return std::find(_fontAssets.begin(), _fontAssets.end(), name) != _fontAssets.end();
}

void SetFontMaterial(Label* label, std::string_view materialName)
{
    if (const auto look = LookOf(materialName))
        FontMaterial{*look}.ApplyTo(label);
}

void RichTextSetter::WhenCreated()
{
    const auto setting = FontSetting::Instance();
    if (setting && setting->HasFontAsset(_fontAssetName))
        SetFontMaterial(Get<Label>(), _fontMaterialName);
}

} // namespace App
