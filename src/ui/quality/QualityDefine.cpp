/*
 * Translates the graphics level into the preset, greatest width and shadow distance of
 * RenderSetting, where all the state lives. The level is read back from the preset, so
 * SetQualityLevel must set Quality before it calls SetShadowDefault.
 */
#include "ui/quality/QualityDefine.hpp"

#include "core/define/ResolutionDefine.hpp"
#include "engine/draw/RenderSetting.hpp"

namespace App::QualityDefine
{

using Graphic = OptionData::Graphic;
using Preset = RenderSetting::Preset;

void SetQualityLevel(Graphic level)
{
    switch (level)
    {
    case Graphic::Low: RenderSetting::Quality = Preset::Low; break;
    case Graphic::High: RenderSetting::Quality = Preset::High; break;
    default: RenderSetting::Quality = Preset::Medium;
    }
    constexpr Vector2 AnyScreen{1e5f, 1e5f}; // the window may grow
    RenderSetting::MostWidth = ResolutionDefine::GetResolution(level, AnyScreen).X;
    SetShadowDefault();
}

Graphic GetQualityLevel()
{
    switch (RenderSetting::Quality)
    {
    case Preset::High: return Graphic::High;
    case Preset::Medium: return Graphic::Medium;
    // RecoLow ends here too, so the default and battle shadow distances are 0 under it.
    default: return Graphic::Low;
    }
}

// Changes the preset alone; the width and the shadow distance stay until they are set again.
void SetQualityLevelRecoLow() { RenderSetting::Quality = Preset::RecoLow; }

void SetShadowDefault() { SetShadowDistance(GetQualityLevel() == Graphic::Low ? 0 : 60); }

void SetShadowBattle()
{
    const Graphic level = GetQualityLevel();
    SetShadowDistance(level == Graphic::Low ? 0 : level == Graphic::Medium ? 30 : 36);
}

void SetShadowDistance(float distance) { RenderSetting::ShadowDistance = distance; }

} // namespace App::QualityDefine
