/*
 * Declares the icon of a place's character, which supplies its own Load to LoadingIcon and keeps
 * the request's state in the base class's _loadInfo.
 */
#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/LoadingIcon.hpp"
#include "ui/QelUICanvasGroupColor.hpp"

namespace App
{

// Whose place it is on the story map.
class DungeonSelectKeyCharaIcon final : public LoadingIcon
{
public:
    void Initialize(int64_t charaId);
    void SetOpenDisp(bool open);

private:
    // Factor for red, green and blue alike, so the hue is kept.
    static constexpr float DisableColorCoefficient = 0.4f;

    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_charaImage, _charaNameText, _canvasGroupColor)); }
    void Load(int64_t charaId) override;

    Handle<Image> _charaImage;
    Handle<Label> _charaNameText;
    Handle<QelUICanvasGroupColor> _canvasGroupColor;
};

} // namespace App
