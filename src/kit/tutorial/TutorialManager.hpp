#pragma once
#include "core/App.hpp"
#include "engine/Coroutine.hpp"
#include "records/Forward.hpp"
#include "ui/AppButton.hpp"

#include <string>

namespace App
{

// Leads through the first play, and explains screens. When an explanation is due, HubHooks::GetNeedTutorial says.
class TutorialManager
{
public:
    static Routine ShowImage(MstTutorialTypeEnum type); // its pages, once they are there; then it counts as seen
    static Routine ShowImageIfNeeded(MstTutorialSceneTypeEnum sceneType, MstTutorialTypeEnum type);
    // Leaves one button lit, and nothing else can be touched until it was tapped.
    static Routine ShowRectBlock(Handle<AppButton> button);

    // Ends when the dialog has closed; after the prologue nobody asks any more, and the name is told at once.
    static Routine UpdateNameEntry(Callback<void(std::string)> onDecideName);
};

} // namespace App
