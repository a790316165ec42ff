/*
 * Asks for the year and month of birth, shows which spending limit follows from them, and
 * registers the birthday once the player agrees. Setup fills the two dropdowns, and Yes starts
 * Confirm, which turns away a future date, asks through a second dialog and sends the birthday
 * only on Yes. That second dialog picks its text by age group and ties its Yes button to the
 * toggle.
 */
#include "shop/pearls/AgeVerificationDialogContent.hpp"

#include "core/time/TimeUtil.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/settings/MstPurchaseExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/shop/ShopAndFriends.hpp"
#include "platform/purchase/AppPurchase.hpp"
#include "records/master/shop.hpp"
#include "shop/ShopQuestion.hpp"

#include <numeric>

namespace App
{

HOVRA_COMPONENT(AgeVerificationDialogContent)
HOVRA_COMPONENT(AgeConfirmationDialogContent)

namespace
{

using Words = MstMessageTypeEnum;

} // namespace

void AgeVerificationDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
    const auto fill = [](AppDropdown* dropdown, ShopDropdownAssist<int>& assist, int first, int last, int chosen)
    {
        // Both ends are included, so 1 to 12 gives twelve values. The lower bound of zero keeps a
        // last value before the first from becoming a huge size.
        std::vector<int> values(size_t(std::max(last - first + 1, 0)));
        std::iota(values.begin(), values.end(), first);
        assist.Initialize(std::move(values));
        dropdown->SetOptions(assist.GetOptionDataList());
        // The dropdown works with positions, not values: 1980 in a list starting at 1922 is
        // position 58.
        dropdown->SetValue(assist.GetIndex(chosen), false);
    };
    fill(_yearDropdown, _yearAssist, YearStart, Calendar::Of(TimeUtil::ServerTime()).Year, YearDefault);
    fill(_monthDropdown, _monthAssist, 1, 12, MonthDefault);
    _yearDropdown->CanOpenChecker = {this, [this] { return !_monthDropdown->IsExpanded(); }};
    _monthDropdown->CanOpenChecker = {this, [this] { return !_yearDropdown->IsExpanded(); }};
}

void AgeVerificationDialogContent::Click(Dialog::ButtonType type)
{
    // While Confirm is running, neither button does anything, so it can't be started twice or lose
    // its dialog midway.
    if (!IsIdle())
        return;
    if (type == Dialog::ButtonType::Yes)
        Do({this, &AgeVerificationDialogContent::Confirm});
    else
        _parentDialog->ForceClose();
}

Routine AgeVerificationDialogContent::Confirm()
{
    const int year = _yearAssist.GetRaw(_yearDropdown->Value()), month = _monthAssist.GetRaw(_monthDropdown->Value());
    // The day isn't asked for, so the first of the month stands in. The current month therefore
    // passes, while a later month of this year is refused.
    const Time birth = MakeTime(year, month, 1), now = TimeUtil::ServerTime();
    if (birth > now)
    {
        co_yield DialogManager::OpenErrorModal(Message::Get(Words::AgeVerifyBirthDayErrorMessage));
        co_return;
    }
    const auto question = MakeShopQuestion(Message::Get(Words::AgeVerifyTitle), "shop/AgeConfirmationDialogContent");
    question->CancelOperationType = Dialog::CancelOperationType::IgnoreOutside;
    question->InitializeContent<AgeConfirmationDialogContent>(year, month, GetAge(birth, now));
    // Any other answer leaves the first dialog open, with the chosen year and month still in
    // place.
    if (co_await DialogManager::Ask(question) != Dialog::ButtonType::Yes)
        co_return;
    co_yield Hub<ShopAndFriends>()->SendRegisterBirthday(birth);
    // Success is judged by asking again whether the age is needed. The dialog closes after either
    // message.
    if (AppPurchase::NeedUpdateAge())
        co_yield DialogManager::OpenErrorModal(Message::Get(Words::MsgError));
    else
        co_yield DialogManager::OpenNotice(
            Message::Get(Words::AgeVerifyTitle), Message::Get(Words::AgeVerifyCompleteMessage));
    _parentDialog->ForceClose();
}

// ---- the confirmation

void AgeConfirmationDialogContent::Initialize(int year, int month, int age)
{
    constexpr Words Agreements[] = {
        Words::AgeConfirmChildMessage, Words::AgeConfirmTeenagerMessage, Words::AgeConfirmAdultMessage};
    UIUtil::SetText(_year, std::to_string(year));
    UIUtil::SetText(_month, std::to_string(month));
    // The group serves as an index, so Agreements must follow the order of AgeGroup. Record ids
    // are one higher: Child 0 reads record 1, Teenager 1 reads record 2.
    const int group = int(GetAgeGroup(age, Master()));
    const auto limit = Master().Get<MstPurchaseMonthlyLimitRecord>().Get(group + 1); // adults have none
    UIUtil::SetText(_confirmMessage,
        Message::Get(Agreements[group],
            {StringExtensions::WithComma(FieldOf(limit, &MstPurchaseMonthlyLimitRecord::PriceYen))}));
    _agreeToggle->OnValueChanged.Add({this, &AgeConfirmationDialogContent::ChangeToggle});
    // Called once by hand, so that the Yes button matches the toggle before it is first touched.
    ChangeToggle(_agreeToggle->IsOn());
}

AgeConfirmationDialogContent::AgeGroup AgeConfirmationDialogContent::GetAgeGroup(
    int64_t age, const MasterdataAccessor& master)
{
    constexpr int64_t ChildRecordId = 1, TeenagerRecordId = 2;
    const auto isUpTo = [&](int64_t id, int64_t otherwise)
    {
        const auto limit = master.Get<MstPurchaseMonthlyLimitRecord>().Get(id);
        // The limit itself still belongs to the group. With the fallback values, 12 is a child, 13
        // and 19 are teenagers and 20 is an adult.
        return age <= (limit ? limit->Age : otherwise);
    };
    return isUpTo(ChildRecordId, 12)   ? AgeGroup::Child
        : isUpTo(TeenagerRecordId, 19) ? AgeGroup::Teenager
                                       : AgeGroup::Adult;
}

} // namespace App
