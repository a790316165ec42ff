#include "ui/text/FontSetting.hpp"

namespace App
{

HOVRA_COMPONENT(FontSetting)
HOVRA_COMPONENT(RichTextSetter)

bool FontSetting::HasFontAsset(std::string_view name) const
{
    return std::find(_fontAssets.begin(), _fontAssets.end(), name) != _fontAssets.end();
}

void RichTextSetter::WhenCreated()
{
    const auto setting = FontSetting::Instance();
    FontMaterial material;
    if (setting && setting->HasFontAsset(_fontAssetName) && setting->FontMaterials()
        && setting->FontMaterials()->TryGetMaterial(_fontMaterialName, material))
        material.ApplyTo(Get<Label>());
}

} // namespace App
