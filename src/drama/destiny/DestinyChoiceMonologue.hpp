/*
 * Declares a monologue for one route, played by a director and steered by marks, taps and the end
 * of the voice. The handlers run after Play has begun and get none of its arguments, so Play keeps
 * these in members for them. Skip uses the resource handed to Play and therefore has to come after
 * it.
 */
#pragma once
#include "audio/IAudioStatus.hpp"
#include "drama/destiny/DestinyChoiceMonologueNewWordControl.hpp"
#include "drama/destiny/DestinyChoiceMonologueWordControl.hpp"
#include "engine/sequence/Director.hpp"

namespace App
{

class DestinyChoiceResource;

// The one who stands for a door speaks, and its words become the answer.
class DestinyChoiceMonologue final : public DestinyChoicePart
{
public:
    Routine Play(Ref<const DestinyChoicePlayParameter> parameter, MstDestinyRouteTypeFlags route,
        Handle<DestinyChoiceResource> resource, bool isSkip);
    // The sequence still runs on to its end, without its loops; Stop instead jumps there.
    void Skip();
    void Stop();
    void OnTap();

private:
    using RouteInfo = DestinyChoicePlayParameter::RouteInfo;

    void Bind(SceneFields& fields) override;
    void OnMark(const SequenceMark& mark);
    void InitTrack();
    void SetupTrack();
    void SetKeywordText();
    void Speak();
    // Runs as a routine of its own, as the voice may outlast the text.
    void OnWritten() { Run(WaitMonologueVoice()); }
    Routine WaitMonologueVoice();
    void WaitForTap();
    void GoOn(); // out of every loop
    const RouteInfo& Info() const { return _playParameter->Route(_route); }

    std::vector<Handle<DestinyChoiceMonologueWordControl>> _keywordCtrls;
    Handle<DestinyChoiceMonologueNewWordControl> _newKeywordCtrl;
    Handle<Director> _director;
    Ref<const DestinyChoicePlayParameter> _playParameter;
    MstDestinyRouteTypeFlags _route{};
    Handle<DestinyChoiceResource> _resource;
    bool _isTapWait = false, _isSkip = false;
    Ref<IAudioStatus> _voiceAudioStatus;
};

} // namespace App
