#pragma once
#include "core/App.hpp"
#include "records/user/profile.hpp"

// The player's graphics level, as the renderer understands it.
namespace App::QualityDefine
{

void SetQualityLevel(OptionData::Graphic level);
OptionData::Graphic GetQualityLevel();
void SetQualityLevelRecoLow(); // in the recollection's model viewer

// How far shadows reach at this level.
void SetShadowDefault();
void SetShadowBattle();
void SetShadowDistance(float distance);

} // namespace App::QualityDefine
