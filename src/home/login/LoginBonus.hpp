#pragma once
#include "home/login/LoginBonusSheet.hpp"
#include "records/protocol/player.hpp"

namespace App
{

// What the player gets for having come today: a stamp sheet for each campaign, one after the other.
class LoginBonus final : public QelComponent
{
public:
    void SetGetItemCanvas(const Handle<SceneObject>& canvasRoot) { _canvasRoot = canvasRoot; } // for what comes out
    void Play(List<Ref<LoginBonusData>> loginBonusDataList);
    bool IsFinish() const { return _isFinish; } // the loading cover is there again

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    Routine PlayAll(List<Ref<LoginBonusData>> bonuses);

    Ref<const Template> _regularTemplate, _eventTemplate;
    Handle<SceneObject> _nullBonus, _canvasRoot;
    Handle<AppButton> _skipButton;
    bool _isSkip = false, _isFinish = false;
};

} // namespace App
