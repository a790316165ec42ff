#pragma once
#include "dialogs/Screen.hpp"
#include "events/EventBackground.hpp"
#include "events/EventCmnFooter.hpp"
#include "menus/side/CommonMainApInfo.hpp"
#include "menus/side/CommonMenuObject.hpp"
#include "tour/StoryTourCanvas.hpp"

namespace App
{

// The screen of the tour that is on, with the ways to its stories, its rewards, its lucky box, and to more points.
// StoryTourEntry says where the player comes from.
class StoryTourTopSequence final : public Screen
{
private:
    using Scene = SceneDefine::StaticScene;

    void Bind(SceneFields& fields) override;
    void WhenStarted() override;
    void EachFrame() override;
    bool IsIdle() const override { return Screen::IsIdle() && _commonMenu->IsClose(); }
    void OnTapBack() override;

    Routine Start();
    Routine ShowScreen(Ref<const MstStoryTourRecord> tour, StoryTourAssetPathGetter pictures);

    // ---- ways on; once the rewards have ended they all lead home

    Callback<void()> Opens(const Callback<Routine()>& way); // what a button does
    Routine Open(Callback<Routine()> way);
    Routine LeaveClosed(Scene scene);
    static Routine Leave(Way way);
    Routine ShowStories();
    Routine Follow(TransitionTarget target);
    Routine ShowRewards();

    Handle<SceneObject> _root2D;
    Handle<EventBackground> _background;
    Handle<StoryTourCanvas> _storyTourCanvas;
    Handle<EventCmnFooter> _eventCmnFooter;
    Handle<CommonMainApInfo> _commonMainApInfo;
    Handle<CommonMenuObject> _commonMenu;
    Handle<AppButton> _buttonBack, _buttonEventStory, _buttonMission, _buttonGacha;

    Scene _backScene{};
    Ref<const MstStoryTourRecord> _tour; // none before the screen is shown
    std::string _helpPath;
};

} // namespace App
