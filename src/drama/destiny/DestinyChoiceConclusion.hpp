/*
 * Declares the closing part: its owner runs Play with the chosen route and may call Skip
 * meanwhile, while the marks of the timeline drive the talk.
 */
#pragma once
#include "drama/destiny/DestinyChoicePart.hpp"
#include "engine/sequence/Director.hpp"

namespace App
{

class DestinyChoiceResource;

// The door that was chosen opens, and the other one goes.
class DestinyChoiceConclusion final : public DestinyChoicePart
{
public:
    Routine Play(MstDestinyRouteTypeFlags route, Ref<const DestinyChoicePlayParameter> parameter,
        Handle<DestinyChoiceResource> resource);
    void Skip();

private:
    void Bind(SceneFields& fields) override;
    void OnMark(const SequenceMark& mark);
    void SetupTrack(MstDestinyRouteTypeFlags route);
    Routine CloseTalk();
    void EndTalk();

    Handle<Director> _director;
    Ref<const DestinyChoicePlayParameter> _playParameter;
    Handle<DestinyChoiceResource> _resource;
    // _isShowMessage holds from the start of CloseTalk until EndTalk; _isSkip stays set once Skip
    // was called.
    bool _isShowMessage = false, _isSkip = false;
};

} // namespace App
