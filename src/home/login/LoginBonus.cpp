/*
 * Plays the login bonuses one sheet at a time. Play starts PlayAll, which sorts the list, creates
 * the fitting sheet for each entry and advances the sheet's own routine until it ends or the skip
 * button is tapped. The loading cover closes over each sheet before it is destroyed, and IsFinish
 * turns true after the last.
 */
#include "home/login/LoginBonus.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "dialogs/NowLoading.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(LoginBonus)

void LoginBonus::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_regularTemplate, _eventTemplate, _nullBonus, _skipButton));
}

void LoginBonus::WhenCreated()
{
    UIUtil::AddListener(_skipButton, {this, [this] { _isSkip = true; }});
}

// The list is moved into the routine, which needs it for many frames after this call has returned.
void LoginBonus::Play(List<Ref<LoginBonusData>> loginBonusDataList) { Run(PlayAll(std::move(loginBonusDataList))); }

Routine LoginBonus::PlayAll(List<Ref<LoginBonusData>> bonuses)
{
    const auto table = Master().Get<MstLoginBonusRecord>();
    // Highest priority first; equal ones keep the order they came in. Priorities 10, 30, 10 play
    // as 30, then the first 10, then the second.
    const auto priority = [&](const auto& bonus)
    { return bonus->Id < 1 ? 0 : FieldOf(table.Get(bonus->Id), &MstLoginBonusRecord::DispPriority); };
    std::ranges::stable_sort(bonuses, std::greater(), priority);

    for (const auto& data : bonuses)
    {
        const auto bonus = data->Id < 1 ? nullptr : table.Get(data->Id);
        if (!bonus || bonus->ViewType == MstLoginBonusViewTypeEnum::Invalid)
            continue;
        const bool isPicture = bonus->ViewType == MstLoginBonusViewTypeEnum::Picture;
        const Handle<LoginBonusSheet> sheet =
            Instantiate<LoginBonusSheet>(isPicture ? _eventTemplate : _regularTemplate, _nullBonus);
        Coroutine play;
        // Advanced by hand in the loop below, so that a skip can drop it at whatever point it has
        // reached.
        play.Start(sheet->Play(bonus, data->Idx, _canvasRoot));
        // Reset for each sheet: one tap skips one sheet, not those that follow.
        for (_isSkip = false; !_isSkip; co_yield Frame())
        {
            play.Update();
            if (!play.IsRunning())
                break;
        }
        // The cover must be closed first, or the player would see the sheet vanish and the next
        // one being built.
        co_yield NowLoading::Instance()->ShowAndWaitFinish();
        sheet->GetSceneObject()->Destroy();
    }
    _isFinish = true;
}

} // namespace App
