#pragma once
#include "dialogs/DialogContent.hpp"
#include "season/SeasonChallengeTarget.hpp"

namespace App
{

// All about the whale of a day: season/BossInfoDialogContent.json
class SeasonChallengeBossInfoDialogContent final : public QelComponent, public Dialog::IDialogContent
{
public:
    static Routine Show(Ref<const MstSeasonChallengeBattleSettingRecord> battle);
    void Initialize(const Ref<const MstSeasonChallengeBattleSettingRecord>& battle);

private:
    void Bind(SceneFields& fields) override;

    Handle<Label> _enemyNameText, _enemySpeciesText, _placeBonusText, _infoText;
    Handle<EnemyIcon> _bossIcon;
    std::vector<Handle<EnemyIcon>> _enemyIcons; // of those who swim along
    Handle<SeasonChallengeWeakSigns> _weakSigns;
    Handle<SceneObject> _attributionEmpty; // in their place, when nobody is there
};

} // namespace App
