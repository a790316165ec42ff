#pragma once
#include "art/living/SpineCharaAnimation.hpp"
#include "art/living/SpineManager.hpp"
#include "audio/IAudioStatus.hpp"
#include "core/StateMachine.hpp"
#include "engine/ui/Label.hpp"
#include "records/master/home.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Who is at home: one after the other of those whom the player has asked in, with the view behind them and something to
// say.
class HomeCharacter : public QelComponent
{
public:
    Callback<void(Ref<const Template> background)> OnSetBackgroundObj;
    Callback<void()> OnDispArrow;

    void Initialize(); // brings in whoever's turn it is
    bool IsReady() const { return _isLoaded && _stateMachine.IsState(State::Hide); }
    void PlayVoice(bool isTap); // the next line
    void ChangeNextStyle() { ChangeStyle(1); }
    void ChangePrevStyle() { ChangeStyle(-1); }
    void ForceClose(); // the balloon
    void ResetStyleIdx() { _styleIdx = 0; }
    int64_t GetCurrentStyleId() const { return _dispStyleId; }
    int64_t GetCurrentImageId() const { return _imageId; }
    static void StopVoice();

protected:
    virtual std::vector<int64_t> GetHomeStyleIdList() const; // who is asked in
    virtual int GetNextVisitor(int index, int count) const { return (index + 1) % count; } // when the player comes back
    void WhenDestroyed() override;

private:
    enum class State
    {
        Init,
        Wait,
        Hide,
        In,
        Loop,
        Out,
        VoiceLoad
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void EachFrame() override { _stateMachine.Update(); }

    Routine UpdateWait();
    Routine UpdateVoiceLoad();
    Routine UpdateIn();
    Routine UpdateLoop();
    Routine UpdateOut();

    void ChangeStyle(int way);
    void SetName();
    void RequestLoadSpine();
    void OnSpineLoaded(SpineManager::Load load);
    Routine LoadBackground();
    void CacheTalkMessageList();
    void SetTalkAndFace(bool isTap);
    void Say(const MstHomeTalkRecord& talk);
    bool HasVoice() const { return _voiceStatus && _voiceStatus->Status() != PlayStatus::Removed; }

    Handle<SceneObject> _spineCharaRoot;
    Handle<AppButton> _charaTouchBlock;
    Handle<Label> _styleNameText, _charaTalkText;
    Handle<ClipPlayer> _messageAnimation; // the balloon's "Default", "Loop", "Out"

    StateMachine<State> _stateMachine{State::Init};
    std::vector<int64_t> _styleIds; // who is asked in
    int _styleIdx = 0;
    int64_t _dispStyleId = 0, _imageId = 0;
    Ref<const MstHomeBackgroundRecord> _backgroundRecord;
    Ref<LoadState<Template>> _backgroundLoadState;
    SpineManager::LoadInfo _loadInfo;
    Handle<SceneObject> _spineObj;
    Handle<SpineCharaAnimation> _spineCharaAnimation;
    List<Ref<const MstHomeTalkRecord>> _condMatchTalkRecordList; // what can be said now, in its order
    int64_t _talkPriority = 0; // of what was said last
    Ref<IAudioStatus> _voiceStatus;
    State _nextState = State::Hide; // of the balloon, once the voice is there
    bool _isLoaded = false;
    bool _forcePlayVoice = false; // whoever comes in greets
};

} // namespace App
