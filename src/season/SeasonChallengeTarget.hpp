#pragma once
#include "kit/icons/EnemyIcon.hpp"
#include "season/SeasonChallengeWeakSigns.hpp"
#include "ui/AppButton.hpp"

namespace App
{

// Today's whale, whoever swims along, and what helps.
class SeasonChallengeTarget final : public QelComponent
{
public:
    Callback<void()> OnBossInfo;

    void Initialize(const MstSeasonChallengeBattleSettingRecord* battle);

private:
    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    Handle<SceneObject> _grid;
    Handle<EnemyIcon> _bossEnemyIcon;
    Ref<const Template> _enemyIcon;
    Rows<EnemyIcon> _enemyIcons;
    Handle<SeasonChallengeWeakSigns> _weakSigns;
    Handle<Label> _textEnemyType;
    Handle<AppButton> _buttonBossInfo;
};

// Those who swim along, in the order of their rows.
std::vector<int64_t> GetSubEnemies(const MstSeasonChallengeBattleSettingRecord* battle, size_t most);

} // namespace App
