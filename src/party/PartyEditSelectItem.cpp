/*
 * Draws one cell of a selection list, for either a character style or a spirit, and turns taps and
 * long presses into the owner's callbacks. Initialize stores the setting it is given and sets up
 * the icons, marks and button from it, so the same cell can be filled again for another entry. The
 * tap handler later reads that stored setting, and answers a tap on a spirit whose protection
 * isn't open with a message instead of OnTap.
 */
#include "party/PartyEditSelectItem.hpp"

#include "core/Message.hpp"
#include "data/queries/user/UserSpiritDataExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(PartyEditSelectItem)

namespace
{

constexpr int64_t PersonCard = 4; // the same in every list of people, however rare they are

} // namespace

void PartyEditSelectItem::WhenCreated()
{
    UIUtil::AddListener(_button, {this, &PartyEditSelectItem::OnTapItem});
    UIUtil::AddListenerLongPress(_button, {this, [this] { OnPress(this); }});
}

void PartyEditSelectItem::Initialize(const Setting& setting)
{
    _setting = setting;
    UIUtil::SetDisplay(_characterIcon, bool(setting.Style));
    UIUtil::SetDisplay(_spiritIcon, bool(setting.Spirit));
    UIUtil::SetDisplay(_selectedImage, setting.IsSelected);
    UIUtil::SetDisplay(_nullCaution, setting.Spirit && !IsOpenProtection(setting.Spirit, Master()));
    _rarityBase->Initialize(setting.Spirit ? CalcRarity(setting.Spirit, Master()) : PersonCard);

    CommonIconParam::Setting marks;
    // SortParam is dereferenced for a style, so a setting with a Style must bring one.
    if (setting.Style)
    {
        _characterIcon->InitializeByStyleId({}, setting.Style->StyleId);
        marks.StyleItemSetting = {.StyleData = setting.Style,
            .SortParam = setting.SortParam->SortType,
            .IsEdit = true,
            .IsDungeon = setting.IsDungeon};
    }
    if (setting.Spirit)
    {
        _spiritIcon->Initialize(setting.Spirit);
        marks.DispMode = CommonIconParam::Mode::ProtectionSpirit;
        marks.SpiritItemSetting = {.Spirit = setting.Spirit,
            .DispParam = CommonIconParam::Setting::SpiritSetting::GetDispParam(setting.SortParam),
            .IsFooter = true,
            .IsDispOtherParty = false};
    }
    marks.CurrentParty = setting.Party;
    marks.LocalPartys = setting.LocalPartys;
    marks.QuestInfo = setting.QuestInfo;
    marks.EventTimeInfoList = setting.Events;
    marks.IsEnableAnimation = true;
    _commonIconParam->Initialize(marks);
    // The button is dead only for a style that is neither selected nor editable. A spirit's cell
    // has no Style, so it can be tapped even while the caution is shown, which lets OnTapItem
    // explain the condition.
    UIUtil::SetButtonInteractable(
        _button, setting.IsSelected || !setting.Style || IsPartyEditable(setting.Style)); // who is away stays seen
}

void PartyEditSelectItem::OnTapItem()
{
    const auto& master = Master();
    // A style has no such condition and goes straight to OnTap.
    if (!_setting.Spirit || IsOpenProtection(_setting.Spirit, master))
        return OnTap(this);
    const int32_t level = GetProtectionLevel(_setting.Spirit, master);
    SimpleInformation::Tell(Message::Get(MstMessageTypeEnum::ProtectionCondition, {level}));
}

void PartyEditSelectItem::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_characterIcon, _spiritIcon, _rarityBase, _selectedImage, _commonIconParam, _nullCaution, _button));
}

} // namespace App
