#pragma once
#include "core/QelComponent.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// A quest of the coast that can be played today, also seen from the home.
class WorldMapDailyQuestInfo final : public QelComponent
{
public:
    Callback<void(int64_t questId)> OnTapDailyButton;

    bool CheckPlayableDailyQuestRemain(); // hidden, and false, when nothing is left for today

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<AppButton> _button;
    Handle<SceneObject> _dailyNormalInfo, _dailyLimitInfo; // every day's, and one that will end
    int64_t _questId = 0;
};

} // namespace App
