#pragma once
#include "engine/ui/Label.hpp"
#include "kit/icons/ItemModelIcon.hpp"
#include "records/user/mission_names.hpp"
#include "ui/QelUIGauge.hpp"

namespace App
{

// The chore of a rescue that matters most of those under way; hidden without any.
class RescueFeaturedMission final : public QelComponent
{
public:
    void Setup(int64_t rescueId);
    static Ref<MissionData> Choose(int64_t rescueId);

private:
    void Bind(SceneFields& fields) override
    {
        fields.Bind(NAMED(_root, _gauge, _iconReward, _textTitle, _textNumerator, _textDenominator));
    }

    Handle<SceneObject> _root;
    Handle<QelUIGauge> _gauge;
    Handle<ItemModelIcon> _iconReward;
    Handle<Label> _textTitle, _textNumerator, _textDenominator;
};

} // namespace App
