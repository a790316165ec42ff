/*
 * Plays the banner's entrances and sets its texts. Each entrance stops all three players first, so
 * that no clip of an earlier one runs on beside it. StartIn waits for the flag itself, while
 * StartInTitle only starts the clips and leaves the waiting to WaitForTitle. The names below the
 * title go through ShowName, which shows the story label only for a story.
 */
#include "kit/results/CommonFlagBackground.hpp"

#include "engine/ComponentClass.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonFlagBackground)

void CommonFlagBackground::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_flagSimpleAnim, _titleSimpleAnim, _title, _layerName, _locateName, _storyName));
    // A layout may lack these two, so their handles can be empty.
    fields.BindOptional(NAMED(_centerSimpleAnim, _titleEff));
}

void CommonFlagBackground::StopAnim()
{
    for (const auto& player : {_flagSimpleAnim, _titleSimpleAnim, _centerSimpleAnim})
        UIUtil::StopSafe(player);
}

Routine CommonFlagBackground::StartIn()
{
    StopAnim();
    UIUtil::Restart(_titleSimpleAnim, "Line_In");
    UIUtil::Restart(_centerSimpleAnim, "Default");
    // Only the flag's clip decides when the routine ends; the other two run beside it.
    co_yield UIUtil::WaitForPlayAnimation(_flagSimpleAnim, "Default");
}

void CommonFlagBackground::StartInTitle()
{
    StopAnim();
    for (const auto& player : {_flagSimpleAnim, _titleSimpleAnim, _centerSimpleAnim})
        UIUtil::Restart(player, "Default");
}

Routine CommonFlagBackground::WaitForTitle() { co_yield UIUtil::WaitForNormalizedTime(_flagSimpleAnim, "Default"); }

void CommonFlagBackground::StartInWorldLayerName()
{
    StopAnim();
    UIUtil::Restart(_titleSimpleAnim, "Line_InSub");
}

void CommonFlagBackground::SetTitle(const Text& title)
{
    UIUtil::SetText(_title, title);
    UIUtil::SetText(_titleEff, title);
}

void CommonFlagBackground::SetLayerName(const Text& layerName) { ShowName(_layerName, layerName, false); }
void CommonFlagBackground::SetLocateName(const Text& locateName) { ShowName(_locateName, locateName, false); }

void CommonFlagBackground::SetLayerAndStoryName(const Text& storyName)
{
    // ShowName hides the story for a layer or location but leaves those two alone, so that they
    // can stand together. A story must therefore hide both here.
    UIUtil::SetDisplay(_layerName, false);
    UIUtil::SetDisplay(_locateName, false);
    ShowName(_storyName, storyName, true);
}

void CommonFlagBackground::ShowName(Label* label, const Text& name, bool isStory)
{
    UIUtil::SetDisplay(_storyName, isStory);
    UIUtil::SetDisplay(label, true);
    UIUtil::SetText(label, name);
}

} // namespace App
