/*
 * Declares the part that waits for the decision. Play stores the resource and the skip flag,
 * because OnMark needs them when the timeline calls it during that wait.
 */
#pragma once
#include "drama/destiny/DestinyChoicePart.hpp"
#include "engine/sequence/Director.hpp"

namespace App
{

class DestinyChoiceResource;

// Both doors stand there, and the player opens one.
class DestinyChoiceMakeDecision final : public DestinyChoicePart
{
public:
    Routine Play(Ref<const DestinyChoicePlayParameter> parameter, Handle<DestinyChoiceResource> resource, bool isSkip);

private:
    void Bind(SceneFields& fields) override;
    void OnMark(const SequenceMark& mark);
    void SetupTrack(bool isWorldLayerZero);

    Handle<Director> _director;
    Handle<DestinyChoiceResource> _resource;
    bool _isSkip = false;
};

} // namespace App
