#pragma once
#include "core/QelComponent.hpp"
#include "hub/event/EscapeResultData.hpp"
#include "sns/SnsContents.hpp"
#include "ui/CaptureScreenButton.hpp"

namespace App
{

class CommonFlagBackground;
class EscapeResultList;
class EventCmnFriendActivity;
class QuestResultTitle;
class TapScreen;

// All that is told of an escape that was won: what the first time brings, the record, and what a friend has done there.
class EscapeResultInfo final : public QelComponent
{
public:
    void SetSetting(EscapeResultStartData setting) { _setting = std::move(setting); }
    Routine StartTitle();
    Routine StartRecord(); // until the player taps

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override;
    Routine ShowFirstClear();
    SnsContents::Data Tell() const; // what goes with a picture of it

    Handle<SceneObject> _windows; // all that hides while a Glim is welcomed
    Handle<CommonFlagBackground> _flagBg;
    Handle<QuestResultTitle> _title;
    Handle<EscapeResultList> _itemList;
    Handle<EventCmnFriendActivity> _activityInfo;
    Handle<TapScreen> _tapScreen;
    Handle<CaptureScreenButton> _captureScreenButton; // once the record is seen
    EscapeResultStartData _setting;
};

} // namespace App
