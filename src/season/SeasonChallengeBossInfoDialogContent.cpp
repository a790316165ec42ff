/*
 * Fills a dialog with what is known of a battle's boss: name, species, weak signs, the place bonus
 * and the lesser enemies beside it. Show opens it without a header, and Initialize draws
 * everything once from the battle record and the master data. The boss may be missing, and then an
 * empty sign stands in for its icon and weak signs.
 */
#include "season/SeasonChallengeBossInfoDialogContent.hpp"

#include "core/Message.hpp"
#include "data/queries/event/MstSeasonChallengeRecordExtensions.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/DialogManager.hpp"
#include "records/master/chara.hpp"
#include "records/master/enemy.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/season_challenge.hpp"

namespace App
{

HOVRA_COMPONENT(SeasonChallengeBossInfoDialogContent)

void SeasonChallengeBossInfoDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_enemyNameText, _enemySpeciesText, _placeBonusText, _infoText, _bossIcon, _enemyIcons, _weakSigns,
        _attributionEmpty));
}

Routine SeasonChallengeBossInfoDialogContent::Show(Ref<const MstSeasonChallengeBattleSettingRecord> battle)
{
    const auto dialog = MakeRef<Dialog::Setting>("", "season/BossInfoDialogContent");
    dialog->EnableHeader = false;
    dialog->EnableButtonTextOkToClose = true;
    dialog->InitializeContent<SeasonChallengeBossInfoDialogContent>(battle);
    return DialogManager::OpenModal(dialog);
}

void SeasonChallengeBossInfoDialogContent::Initialize(const Ref<const MstSeasonChallengeBattleSettingRecord>& battle)
{
    const auto& master = Master();
    const auto boss = GetSeasonChallengeBossRecord(battle, master);
    // Goes through FieldOf because boss may be null here; the same holds for the names below.
    const auto species = master.Get<MstSpeciesRecord>().Get(FieldOf(boss, &MstEnemyRecord::SpeciesId));
    UIUtil::SetText(_enemyNameText, FieldOf(boss, &MstEnemyRecord::DisplayName));
    UIUtil::SetText(_enemySpeciesText, FieldOf(species, &MstSpeciesRecord::DisplayName));
    UIUtil::SetText(_infoText, battle->BossInfoText);
    // With no layer in the bonus set, a message says that there is no bonus.
    const auto layers = GetPlaceBonusLayerNames(master, battle->WeaponPlaceBonusSetId);
    UIUtil::SetText(
        _placeBonusText, layers.empty() ? Text(Message::Get(MstMessageTypeEnum::NoWorldLayerBonus)) : layers.front());

    UIUtil::SetDisplay(_bossIcon, bool(boss));
    UIUtil::SetDisplay(_weakSigns, bool(boss));
    UIUtil::SetDisplay(_attributionEmpty, !boss);
    // Both take a boss for granted, so they are filled only when there is one.
    if (boss)
    {
        _bossIcon->Initialize(boss->Id);
        _weakSigns->Show(battle);
    }
    // Asks for no more enemies than there are icons. The loop runs over the icons: with three
    // icons and two enemies the third is hidden, and others is never read past its end.
    const auto others = GetSubEnemies(battle, _enemyIcons.size());
    for (size_t i = 0; i < _enemyIcons.size(); ++i)
    {
        UIUtil::SetDisplay(_enemyIcons[i], i < others.size());
        if (i < others.size())
            _enemyIcons[i]->Initialize(others[i]);
    }
}

} // namespace App
