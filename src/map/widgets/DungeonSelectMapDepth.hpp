#pragma once
#include "core/QelComponent.hpp"
#include "engine/ClipPlayer.hpp"
#include "engine/ui/Label.hpp"
#include "engine/ui/ScrollRect.hpp"

namespace App
{

// How deep below the harbour the part of the map lies that is on screen.
class DungeonSelectMapDepth final : public QelComponent
{
public:
    // The goal's place is a share of the map's height, from below; nobody knows what lies deeper.
    void Initialize(int64_t mapId, Handle<ScrollRect> scrollRect, float normalizedGoalPosY);
    float GetDepth() const; // -1 while it isn't known
    void Play();
    void Stop();

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_depth, _animation));
        fields.BindOptional(NAMED(_velocity, _minHeight));
    }
    void EachFrame() override;
    void SetDepth();
    std::string DepthText() const;

    Handle<Label> _depth;
    Handle<ClipPlayer> _animation; // "Default"
    Handle<ScrollRect> _scrollRect;
    int32_t _startDepth = 0, _endDepth = 0; // metres
    float _contentHeight = 0, _goalNormalizePosY = 0;
    float _velocity = 10; // from which on the sign moves along
    float _minHeight = 720; // of a map that scrolls
};

} // namespace App
