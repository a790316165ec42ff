/*
 * Puts one text into both cut-in labels and plays the clip; the returned routine lasts as long as
 * the clip, so the caller can destroy the object afterwards.
 */
#include "growth/stars/RarityBreakQuestOpenCutIn.hpp"

#include "engine/SceneFields.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(RarityBreakQuestOpenCutIn)

void RarityBreakQuestOpenCutIn::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_animation, _cutInText, _cutInEffectText));
}

Routine RarityBreakQuestOpenCutIn::Play(std::string text)
{
    UIUtil::SetText(_cutInText, text);
    UIUtil::SetText(_cutInEffectText, text);
    return UIUtil::WaitForPlayAnimation(_animation, "Default");
}

} // namespace App
