/*
 * Declares the events that work on the screen and the ear, with two sorts of fields side by side:
 * those that Bind fills in from the map, and those that hold the state of a run, such as _status,
 * _player and _elapsed. SoundEvent fixes the order of start, wait and end by making StartEvent and
 * UpdateEvent final, so a new kind of sound supplies Play and, if it has more fields, its own
 * Bind.
 */
#pragma once
#include "audio/IAudioStatus.hpp"
#include "dungeon/events/EventRT_Base.hpp"
#include "engine/ClipPlayer.hpp"

namespace App
{

// Events that are only seen and heard.

class EventRT_Message final : public EventRT_Base
{
public:
    EventRT_Message() : EventRT_Base(EnumEventType::Message) {}
    void Bind(SceneFields& fields) override;
    void StartEvent() override;

private:
    int64_t _messageId = 0;
    int64_t _targetCharaId = 0; // whose name the message has room for; 0 for none
};

// Ends at once and does not put the display back, so the UI stays as it was set until something
// else changes it.
class EventRT_UICtrl final : public EventRT_Base
{
public:
    EventRT_UICtrl() : EventRT_Base(EnumEventType::UICtrl) {}
    void Bind(SceneFields& fields) override;
    void StartEvent() override;

private:
    bool _uiDisp = false;
};

class SoundEvent : public EventRT_Base // the script may wait until it is over
{
public:
    int64_t PlayId = 0;
    void Bind(SceneFields& fields) override;
    void StartEvent() final;
    void UpdateEvent() final;

protected:
    using EventRT_Base::EventRT_Base;
    // Starts the sound and returns its status. Null is allowed and means that there is nothing to
    // wait for.
    virtual Ref<IAudioStatus> Play() const = 0;

private:
    // When false, the event ends at once and the sound plays on beside the script.
    bool _wait = false;
    Ref<IAudioStatus> _status;
};

class EventRT_PlaySe final : public SoundEvent
{
public:
    EventRT_PlaySe() : SoundEvent(EnumEventType::PlaySE) {}

private:
    Ref<IAudioStatus> Play() const override;
};

class EventRT_PlayVoice final : public SoundEvent
{
public:
    EventRT_PlayVoice() : SoundEvent(EnumEventType::PlayVOICE) {}

    // Bound as a plain number and cast to MstAudioVoiceCategoryEnum when the voice is played.
    int64_t VoiceCategory = 0;
    void Bind(SceneFields& fields) override;

private:
    Ref<IAudioStatus> Play() const override;
};

// Not a SoundEvent: it keeps no status, so the script cannot wait for the music.
class EventRT_PlayBgm final : public EventRT_Base
{
public:
    EventRT_PlayBgm() : EventRT_Base(EnumEventType::PlayBGM) {}

    int64_t PlayId = 0;
    void Bind(SceneFields& fields) override;
    void StartEvent() override;

private:
    float _fadeTime = 1; // seconds
};

class EventRT_PostEffect final : public EventRT_Base
{
public:
    EventRT_PostEffect() : EventRT_Base(EnumEventType::PostEffect) {}
    void Bind(SceneFields& fields) override;
    void StartEvent() override;
    void UpdateEvent() override;

private:
    std::string _postEffectGuid;
    // True plays the effect in and waits until it passes into its loop; false plays it out without
    // waiting.
    bool _isIn = false;
    Handle<ClipPlayer> _player;
};

class EventRT_ChangeCamera final : public EventRT_Base
{
public:
    EventRT_ChangeCamera() : EventRT_Base(EnumEventType::ChangeCamera) {}
    void Bind(SceneFields& fields) override;
    void StartEvent() override;
    void UpdateEvent() override;

private:
    std::string _cameraGuid;
    float _changeTime = 2; // seconds; below 0: as long as the camera usually takes
    // When false, the event ends on its start and the camera blends on while the script continues.
    bool _isWaitTime = false;
    float _waitTime = 0, _elapsed = 0;
};

} // namespace App
