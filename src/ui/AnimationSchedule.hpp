#pragma once
#include "core/QelComponent.hpp"
#include "engine/SceneFields.hpp"

#include <string>
#include <vector>

namespace App
{

// Plays clips of its own object at set times, in the order of the list. One whose time comes during another follows it.
class AnimationSchedule final : public QelComponent
{
public:
    struct AnimationScheduleData
    {
        float Time = 0; // seconds since its first frame
        std::string Name; // of the clip

        void Bind(SceneFields& fields) { fields.Bind(NAMED(Time, Name)); }
    };

private:
    void Bind(SceneFields& fields) override { fields.Bind(NAMED(_animationScheduleDatas)); }
    void WhenStarted() override { Run(Play()); }
    void EachFrame() override;
    Routine Play();

    std::vector<AnimationScheduleData> _animationScheduleDatas;
    float _currentTime = 0;
};

} // namespace App
