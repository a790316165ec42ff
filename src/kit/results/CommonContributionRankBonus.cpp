/*
 * Fills a plate with the player's contribution rank and, on request, one bonus that comes with it.
 * Both Initialize overloads end in Show: one searches the settings of a given event for the rank
 * in the user's data, the other takes the current setting from ContributionEvents. A missing
 * setting is passed on as null instead of ending early, so that Show still hides a plate that was
 * visible before.
 */
#include "kit/results/CommonContributionRankBonus.hpp"

#include "core/Message.hpp"
#include "core/util/StringDefine.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/event/ContributionEvents.hpp"
#include "records/master/event.hpp"
#include "records/master/message_ids.hpp"
#include "records/user/ranking.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(CommonContributionRankBonus)

namespace
{

using Type = CommonContributionRankBonus::BonusInfoType;

std::string GetBonusText(const MstContributionRankSettingRecord& setting, Type type)
{
    // Coefficients are in ten-thousandths: 15000 is told as 1.5. Zero or less gives an empty text,
    // which makes Show hide the plate.
    const auto rate = [](MstMessageTypeEnum message, int32_t coefficient)
    { return coefficient > 0 ? Message::Get(message, {StringDefine::FormatFloat(float(coefficient) / 10000)}) : ""; };
    switch (type)
    {
    case Type::ApFreeRecover:
        return setting.FreeStaminaRecoverCount > 0
            ? Message::Get(MstMessageTypeEnum::ShortFreeStaminaRecover, {setting.FreeStaminaRecoverCount})
            : "";
    case Type::WeaponDropRateUp:
        return rate(MstMessageTypeEnum::ShortKeyCharaBonusSuccessRate, setting.KeycharaBonusSuccessRateCoef);
    case Type::WeaponUpgradeRateUp:
        return rate(MstMessageTypeEnum::ShortWeaponUpgradeSuccessRate, setting.WeaponUpgradeSuccessRateCoef);
    default: return "";
    }
}

// "SSPRank" and "SSRank" are both "SS".
std::string GetLetter(MstContributionRankEnum rank)
{
    // Cuts the name at its first P or R, which gives the keys that the colour container uses. A
    // name with neither letter stays whole, since substr then takes all the rest.
    const std::string_view name = NameOf(rank);
    return std::string(name.substr(0, name.find_first_of("PR")));
}

} // namespace

void CommonContributionRankBonus::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_rankBonusBaseColorContainer, _rankBonusBase, _anotherBonusInfoText));
    fields.BindOptional(NAMED(_animation));
}

void CommonContributionRankBonus::Initialize(int64_t contributionEventId, BonusInfoType bonusInfoType)
{
    const auto& master = Master();
    const auto data = GetContributionData(&Hub()->User(), contributionEventId);
    const auto event = master.Get<MstContributionEventRecord>().Get(contributionEventId);
    const MstContributionRankSettingRecord* found = nullptr;
    const auto settings = master.Get<MstContributionRankSettingRecord>();
    // Without user data or the event the search is skipped and found stays null. The loop does not
    // stop at a match, so the last setting with that rank counts.
    if (data && event)
        for (const auto& setting : settings.Each(event->ContributionRankSetting))
            if (setting.Rank == data->Rank)
                found = &setting;
    Show(found, bonusInfoType);
}

void CommonContributionRankBonus::Initialize(BonusInfoType bonusInfoType)
{
    Show(ContributionEvents::GetCurrentContributionRankSetting(), bonusInfoType);
}

void CommonContributionRankBonus::Show(const MstContributionRankSettingRecord* setting, BonusInfoType bonusInfoType)
{
    const bool hasRank = setting && setting->Rank != MstContributionRankEnum::None;
    const std::string bonus = hasRank ? GetBonusText(*setting, bonusInfoType) : "";
    const bool tellsBonus = bonusInfoType != BonusInfoType::None;
    // For None the rank is enough; for a bonus its text must be there, too. A rank with no free
    // recoveries is thus hidden for ApFreeRecover but shown for None.
    UIUtil::SetDisplay(this, hasRank && (!tellsBonus || !bonus.empty()));
    UIUtil::SetDisplay(_anotherBonusInfoText, tellsBonus);
    UIUtil::SetText(_anotherBonusInfoText, bonus);
    // The player is bound as optional, so a layout may lack it.
    if (_animation)
        _animation->SetEnabled(tellsBonus);
    Colour colour{0, 0, 0, 0};
    // The plate is fully transparent without a rank or without a colour for its letter. The value
    // is set again after a failed lookup, in case that has written to it.
    if (hasRank && !_rankBonusBaseColorContainer->TryGetColor(GetLetter(setting->Rank), colour))
        colour = {0, 0, 0, 0};
    UIUtil::SetColor(_rankBonusBase, colour);
}

} // namespace App
