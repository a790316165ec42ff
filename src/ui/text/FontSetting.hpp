#pragma once
#include "ui/containers/Containers.hpp"

namespace App
{

// The fonts of the game and the looks that texts can have, by name: templates/ui/FontSetting.json.
class FontSetting final : public Component
{
public:
    static Handle<FontSetting> Instance() { return KeepBuiltIn<FontSetting>("ui/FontSetting"); }

    std::string GetFirstFontAsset() const { return _fontAssets.empty() ? "" : _fontAssets.front(); }
    bool HasFontAsset(std::string_view name) const;
    Handle<MaterialContainer> FontMaterials() const { return _fontMaterials; }

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_fontAssets, _fontMaterials)); }

    std::vector<std::string> _fontAssets;
    Handle<MaterialContainer> _fontMaterials;
};

void SetFontMaterial(Label* label, std::string_view materialName); // one that doesn't exist changes nothing

// Gives the label on its object a look by name.
class RichTextSetter final : public Component
{
private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_fontAssetName, _fontMaterialName)); }
    void WhenCreated() override;

    std::string _fontAssetName, _fontMaterialName;
};

} // namespace App
