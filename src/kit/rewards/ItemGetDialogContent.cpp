/*
 * Lists the items that were given, with gems merged into one row on top if the setting asks for
 * it. Initialize builds _displayDataList from the setting, and the grid's callback fills rows from
 * that list. If something was held back, it also starts TellCaution, which shows one or two
 * notices. While these run, _isTelling makes Click ignore the button, and since auto close is off,
 * Click is what closes the dialog.
 */
#include "kit/rewards/ItemGetDialogContent.hpp"

#include "core/Message.hpp"
#include "core/util/StringExtensions.hpp"
#include "data/rules/item/ItemModelExtensions.hpp"
#include "data/rules/item/Possession.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/Clone.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/ComponentClass.hpp"
#include "kit/rewards/ItemGetListItem.hpp"
#include "records/master/common.hpp"
#include "records/master/item.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(ItemGetDialogContent)

namespace
{

int64_t CountGems() // found and bought ones
{
    int64_t sum = 0;
    for (const auto id : {MstBasicItemIdEnum::FreeGem, MstBasicItemIdEnum::PayGem})
    {
        const ItemModel gem{.ItemType = MstItemTypeEnum::BasicItem, .ItemId = int64_t(id)};
        sum += GetPossession(QueryContext().User(), &gem);
    }
    return sum;
}

} // namespace

Ref<Dialog::Setting> ItemGetDialogContent::MakeSetting(Setting setting)
{
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::Setting("", "kit/ItemGetDialogContent"));
    dialog->EnableHeader = false;
    dialog->EnableButtonTextOkToClose = true;
    dialog->InitializeContent<ItemGetDialogContent>(std::move(setting));
    return dialog;
}

void ItemGetDialogContent::Setup(Dialog* parentDialog)
{
    DialogContent::Setup(parentDialog);
    // With auto close on, a button could close the dialog without regard to _isTelling.
    parentDialog->SetAutoClose(false);
}

void ItemGetDialogContent::Click(Dialog::ButtonType)
{
    if (!_isTelling && _parentDialog)
        _parentDialog->ForceClose();
}

void ItemGetDialogContent::Initialize(Setting setting)
{
    _setting = std::move(setting);
    _displayDataList = List<Ref<ItemModel>>::Empty();
    int64_t gems = 0;
    Ref<ItemModel> firstGem;
    for (const auto& item : _setting.DataList)
    {
        if (!item)
            continue;
        // The sum is taken whatever GemTopOrder says, because the label below needs it too; the
        // setting only decides whether gems keep rows of their own.
        if (IsGem(item))
            gems += item->ItemCount;
        if (!IsGem(item) || !_setting.GemTopOrder)
            _displayDataList.push_back(item);
        else if (!firstGem)
            firstGem = Clone(item);
    }
    // Gems of 100 and 200 become one row of 300 in front. The row is a clone of the first gem
    // item, so writing the sum into it leaves the caller's item as it was.
    if (firstGem && gems > 0)
    {
        firstGem->ItemCount = gems;
        _displayDataList.insert(_displayDataList.begin(), firstGem);
    }
    UIUtil::SetText(_title, _setting.Title);
    UIUtil::SetDisplay(_gemTop, _setting.ShowGem);
    const std::string held = StringExtensions::WithComma(CountGems());
    // With 1500 held and 300 in the list this reads "1,500(+300)"; without gems in the list only
    // the held number is shown.
    UIUtil::SetText(_gemNum, gems > 0 ? held + "(+" + StringExtensions::WithComma(gems) + ")" : held);
    UIUtil::SetDisplay(_cautionText, _setting.IsCaution());
    // The caution outranks the other two texts: when it is shown, both of them are hidden.
    UIUtil::SetDisplay(_noRoom, !_setting.IsCaution() && _setting.IsBoxed);
    UIUtil::SetDisplay(_sumUpCautionText, !_setting.IsCaution() && _setting.ShowSumUpText);

    // Clearing first keeps a second Initialize from registering the callback twice.
    _grid->OnUpdateItem().Clear();
    _grid->SetMaxItemCount(int(_displayDataList.size()));
    _grid->OnUpdateItem().AddListener({this, &ItemGetDialogContent::OnUpdateItem});
    if (_setting.IsCaution())
        Run(TellCaution());
}

Routine ItemGetDialogContent::TellCaution()
{
    // The flag must stay up until the last notice has ended, or Click could close the list beneath
    // it.
    _isTelling = true;
    co_yield CautionDialog(
        _setting.Title, int64_t(_setting.DataList.size()), _setting.DateTimeOver, _setting.NumberOver);
    _isTelling = false;
}

Routine ItemGetDialogContent::CautionDialog(std::string title, int64_t receiveNum, bool dateTimeOver, bool numberOver)
{
    using enum MstMessageTypeEnum;
    // Both flags may be set; then the notices follow one another. The wording for a part is used
    // when at least one item did arrive.
    if (dateTimeOver)
        co_yield DialogManager::OpenNotice(
            title, Message::Get(receiveNum > 0 ? MsgPresentReceivePartOfDateTimeOver : MsgPresentReceiveDateTimeOver));
    if (numberOver)
        co_yield DialogManager::OpenNotice(
            title, Message::Get(receiveNum > 0 ? MsgPresentReceivePartOfNumberOver : MsgPresentReceiveNumberOver));
}

void ItemGetDialogContent::OnUpdateItem(int index, SceneObject* cell)
{
    const auto item = cell->Get<ItemGetListItem>();
    if (item && index >= 0 && index < int(_displayDataList.size()))
        item->Initialize(_displayDataList[size_t(index)]);
}

void ItemGetDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_grid, _title, _gemTop, _gemNum, _cautionText, _sumUpCautionText, _noRoom));
}

} // namespace App
