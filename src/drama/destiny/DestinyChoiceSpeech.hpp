#pragma once
#include "drama/destiny/DestinyChoicePart.hpp"
#include "engine/sequence/Director.hpp"

namespace App
{

class DestinyChoiceResource;

// Up to four people speak for one of the doors, each a line.
class DestinyChoiceSpeech : public DestinyChoicePart
{
public:
    Routine Play(Ref<const DestinyChoicePlayParameter> parameter, Handle<DestinyChoiceResource> resource, bool isSkip);
    void Skip() { _isSkip = true; }
    void Stop();

protected:
    explicit DestinyChoiceSpeech(MstDestinyRouteTypeFlags route) : _route(route) {}

private:
    using KeyCharas = std::vector<DestinyChoicePlayParameter::KeyCharaSetting>;

    void Bind(SceneFields& fields) override;
    void OnMark(const SequenceMark& mark);
    void OnTimelineSkip(SequenceSkip& skip);
    void InitTrack();
    void SetupTrack(size_t countA, size_t countB);
    void MuteSpeaker(size_t number, bool isMuted);
    void PlayVoice(size_t reverseOrderIndex) const;
    char Side() const { return _route == MstDestinyRouteTypeFlags::A ? 'L' : 'R'; }

    const MstDestinyRouteTypeFlags _route;
    Handle<Director> _director;
    Handle<DestinyChoiceResource> _resource;
    KeyCharas _routeKeyCharaSettings;
    bool _isSkip = false;
};

class DestinyChoiceSpeechA final : public DestinyChoiceSpeech
{
public:
    DestinyChoiceSpeechA() : DestinyChoiceSpeech(MstDestinyRouteTypeFlags::A) {}
};

class DestinyChoiceSpeechB final : public DestinyChoiceSpeech
{
public:
    DestinyChoiceSpeechB() : DestinyChoiceSpeech(MstDestinyRouteTypeFlags::B) {}
};

} // namespace App
