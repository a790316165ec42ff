/*
 * Shows the latest attempts of a run of upgrades as rows that slide down as a new one comes in.
 * Results are kept apart from the rows: AddResult first makes room with the old contents, then
 * changes the queue, and Show writes it into the rows again, row i taking result i.
 */
#include "workshop/upgrade/WeaponContinueUpgradeHistoryList.hpp"

#include "core/Message.hpp"
#include "data/queries/weapon/MstWeaponRecordExtensions.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(WeaponUpgradeHistory)
HOVRA_COMPONENT(WeaponContinueUpgradeHistoryList)

void WeaponUpgradeHistory::SetUp(bool isSuccess, const MstWeaponUpgradeRecipeRecord& recipe)
{
    // Index 0 holds the look of success and index 1 that of failure, in both arrays.
    const size_t look = isSuccess ? 0 : 1;
    for (size_t i = 0; i < _root.size(); ++i)
        UIUtil::SetDisplay(_root[i], i == look);
    // The recipe belongs to the count before the attempt, so a recipe for count 4 is logged as 5.
    UIUtil::SetText(_logHistory[look],
        Message::Get(isSuccess ? MstMessageTypeEnum::WeaponUpgradeHistorySuccess
                               : MstMessageTypeEnum::WeaponUpgradeHistoryFailed,
            {recipe.WeaponUpgradeCnt + 1, GetSuccessRateWithRankBonusToString(recipe)}));
}

Routine WeaponUpgradeHistory::WaitForPlayAnimation(std::string name)
{
    return UIUtil::WaitForPlayAnimation(_rootAnimation, std::move(name));
}

void WeaponContinueUpgradeHistoryList::Clear()
{
    _results.clear();
    Show();
}

Routine WeaponContinueUpgradeHistoryList::AddResult(bool isSuccess, Ref<const MstWeaponUpgradeRecipeRecord> recipe)
{
    // With three rows, all filled, rows 0 and 1 play "Move" unawaited and row 2 plays "Out";
    // waiting for the last one covers them.
    for (size_t i = 0; i + 1 < _results.size(); ++i)
        _historyList[i]->PlayAnimation("Move");
    if (!_results.empty())
        co_yield _historyList[_results.size() - 1]->WaitForPlayAnimation(
            _results.size() == _historyList.size() ? "Out" : "Move");
    _results.push_front({isSuccess, recipe});
    if (_results.size() > _historyList.size())
        _results.pop_back();
    Show();
    for (size_t i = 0; i < _results.size(); ++i)
        _historyList[i]->PlayAnimation(i == 0 ? "In" : "Default");
}

void WeaponContinueUpgradeHistoryList::Show()
{
    for (size_t i = 0; i < _historyList.size(); ++i)
    {
        UIUtil::SetDisplay(_historyList[i], i < _results.size());
        if (i < _results.size())
            _historyList[i]->SetUp(_results[i].IsSuccess, *_results[i].Recipe);
    }
}

} // namespace App
