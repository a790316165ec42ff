#pragma once
#include "audio/IAudioStatus.hpp"
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "hub/event/EscapeSettingData.hpp"
#include "records/audio/cues.hpp"

namespace App
{

// How close the line of an escape is, on the field and in its fights. Calm while the player is ahead of where it will
// come next; else it counts down, and warns: events/EscapeTime.json
class DungeonEscapeTime final : public QelComponent
{
public:
    struct Setting
    {
        Ref<const App::EscapeSettingData> EscapeSettingData;
        bool IsBattle = false; // there only a line that moves is worth a banner
        Callback<Vector2()> GetPlayerPos; // on the map
        Callback<bool()> IsPlay; // else it waits
    };

    void SetUp(Setting setting); // without a line it stays hidden
    void SetTime(float time) { _dispTime = time; } // of the escape's clock, in seconds
    void SetStopTime(float stopTime) { _stopTime = stopTime; } // for which something holds it

    void SetDisplayMessage(bool isShown);
    void SetDisplayAlert(bool isShown);
    void RequestConnectAnimation() { _requestConnectAnimation = true; } // as soon as the line is far enough
    void HideAlert() { Hide(_alert); }
    void HideDanger() { Hide(_danger); }
    void StopLoopSe();

    bool IsStop() const;
    bool IsDangerArea() const; // the step that is due comes past the player

private:
    struct Banner
    {
        Handle<ClipPlayer> Animation; // "Default", "Loop", "Out"
        bool IsShown = false;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void WhenDisabled() override;
    void EachFrame() override;

    void UpdateDanger();
    void UpdateSafeArea();
    bool IsEscapeLineMove() const;
    int32_t GetSafeAreaTime() const;
    void SetAlertTime(int32_t seconds);
    void PlayTimeMessageAnimation(const char* clip, const char* loop);

    void Show(Banner& banner);
    void Show(Banner& banner, SeMap::BundleCue loopSe);
    void Hide(Banner& banner);
    static void HideWhenOver(const Banner& banner);

    Handle<SceneObject> _nullAlert, _nullSafeArea; // what the message looks like behind the goal, and ahead of it
    Handle<SceneObject> _messageRoot, _dangerMessageRoot;
    Handle<Label> _timeText, _alertTimeText;
    Handle<ClipPlayer> _timeMessageAnimation; // "Default", "Loop"; ahead of it "Connect", "Safe_Connect", "Loop_Safe"
    Banner _stop, _alert, _danger;
    Ref<IAudioStatus> _audioStatus; // of the banner

    Setting _setting;
    const App::EscapeSettingData::EscapeLineData* _currentEscapeLineData = nullptr; // none before the first frame
    float _dispTime = 0, _preFrameTime = 0, _stopTime = 0; // seconds
    int _sameCount = 0; // frames in which the time has stood still
    int32_t _alertCount = 0; // seconds
    float _inDangerTime = 0; // since the last halfway point
    bool _requestConnectAnimation = false;
};

} // namespace App
