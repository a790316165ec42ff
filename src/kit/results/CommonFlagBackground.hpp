#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"

namespace App
{

// The banner behind a result: its title, and below it where that was, or in which story: kit/FlagBackground.json
class CommonFlagBackground final : public QelComponent
{
public:
    Routine StartIn();
    void StartInTitle(); // at once, with the title
    Routine WaitForTitle();
    void StartInWorldLayerName();
    void StopAnim();

    void SetTitle(const Text& title);
    void SetLayerName(const Text& layerName);
    void SetLocateName(const Text& locateName);
    void SetLayerAndStoryName(const Text& storyName); // in the place of both

private:
    void Bind(SceneFields& fields) override;
    void ShowName(Label* label, const Text& name, bool isStory);

    Handle<ClipPlayer> _centerSimpleAnim, _flagSimpleAnim, _titleSimpleAnim; // "Default"; the last one "Line_In", too
    Handle<Label> _title, _titleEff, _layerName, _locateName, _storyName;
};

} // namespace App
