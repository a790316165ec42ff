/*
 * Lists what a full card of stamps can be exchanged for, asks before the exchange, and hands the
 * chosen row to the menu sequence. GachaExchangeList::Initialize gathers the rows and the price;
 * each refresh reads the stamp count again and has the grid refill its cells. A cell and the
 * question it opens both read their row through Prize, so they agree on what it gives. Initialize
 * has to run before the first OnRefresh, which uses the menu, the draw's id and the rows.
 */
#include "draws/menu/GachaExchangeList.hpp"

#include "core/Message.hpp"
#include "data/rules/common/Find.hpp"
#include "data/rules/player/StockDef.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/ItemCountCautionDialogContent.hpp"
#include "draws/menu/GachaMenuSequence.hpp"
#include "hub/HubBase.hpp"
#include "records/master/chara.hpp"
#include "records/master/common.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/master/spirit.hpp"
#include "records/user/gear.hpp"

namespace App
{

HOVRA_COMPONENT(GachaExchangeDialogContent)
HOVRA_COMPONENT(GachaExchangeList)
HOVRA_COMPONENT(GachaExchangeListItem)

namespace
{

// What such a row gives; the other one is none.
struct Prize
{
    Ref<const MstPlayerStyleRecord> Style;
    Ref<const MstSpiritRecord> Spirit;
    Text Name; // of the coat's owner, or of the Glim

    // A StyleId of 1 or more wins even when SpiritId is set too. With neither, both refs stay null
    // and IsOwned is false.
    explicit Prize(const MstGachaBarStampRecord& record)
    {
        const auto& master = Master();
        if (record.StyleId >= 1)
            Style = master.Get<MstPlayerStyleRecord>().Get(record.StyleId);
        else if (record.SpiritId > 0)
            Spirit = master.Get<MstSpiritRecord>().Get(record.SpiritId);
        Name = Style ? FieldOf(master.Get<MstCharaRecord>().Get(Style->CharaId), &MstCharaRecord::DisplayName)
                     : FieldOf(Spirit, &MstSpiritRecord::DisplayName);
    }
    bool IsOwned() const
    {
        const UserData& user = Hub()->User();
        // A Glim counts as owned once it is in SpiritCollections, which is a different list from
        // the Spirits that IsSpiritStockOver counts.
        return Style ? bool(GetStyleData(&user, Style->Id))
                     : Spirit
                && FindFirst(user.SpiritCollections, [&](const auto& seen) { return seen.SpiritId == Spirit->Id; });
    }
};

} // namespace

// ---- the list

void GachaExchangeList::Bind(SceneFields& fields)
{
    // The base binds _backButton and _grid, which WhenCreated and OnRefresh use.
    GachaListWindow::Bind(fields);
    fields.Bind(NAMED(_description, _barStampNum, _barStampIcon));
}

void GachaExchangeList::Initialize(int64_t gachaId, GachaMenu* menu)
{
    const auto& master = Master();
    _menu = menu;
    _gachaId = gachaId;
    // Id is the draw's id here, so several rows can share it; the exchange names its row by SubId
    // as well.
    _records = FindAllBy(master.Get<MstGachaBarStampRecord>(), &MstGachaBarStampRecord::Id, gachaId);
    _useCount = FieldOf(master.Get<MstGachaRecord>().Get(gachaId), &MstGachaRecord::NeedStamp);
    UIUtil::SetText(_description, Text(Message::Get(MstMessageTypeEnum::GachaBarStampTop, {_useCount})));
    _barStampIcon->Initialize(gachaId);
    _grid->SetMaxItemCount(int(_records.size()));
}

void GachaExchangeList::OnRefresh()
{
    // The draw may have left the menu while this list was open. The base's OnRefresh must not run
    // then, as it would hide the menu that Close shows again.
    if (!_menu->IsListed(_gachaId))
        return Close();
    GachaListWindow::OnRefresh();
    UIUtil::SetText(_barStampNum, Text(std::to_string(GachaUtil::GetBarStamp(_gachaId))));
    _grid->ForceUpdateItems();
    // A few stand in the middle.
    RectTransform* view = _grid->GetSceneObject()->GetRect();
    const float width = _grid->ItemSizeWithSpace().X * float(_records.size());
    // With a view 1000 wide and cells of 200, three prizes take 600 and start at 200. Six take
    // 1200, and the negative rest becomes 0, so they start at the edge.
    view->AnchoredPosition.X = std::max(0.0f, (view->GetRect().Size().X - width) / 2);
}

void GachaExchangeList::OnUpdateItem(int index, SceneObject* cell)
{
    // A negative index turns into a huge size_t, so this one test covers both ends.
    if (size_t(index) < _records.size())
        cell->Get<GachaExchangeListItem>()->Initialize(
            _records[size_t(index)], GachaUtil::GetBarStamp(_gachaId), _useCount);
}

// ---- one of them

void GachaExchangeListItem::Bind(SceneFields& fields)
{
    fields.Bind(
        NAMED(_image, _name, _title, _num, _rarityStars, _owned, _weaponTypeIcon, _barStampIcon, _exchangeButton));
}

void GachaExchangeListItem::Initialize(
    const Ref<const MstGachaBarStampRecord>& record, int64_t totalCount, int64_t useCount)
{
    _exchangeRecord = record;
    _totalCount = totalCount;
    _useCount = useCount;
    _barStampIcon->Initialize(record->Id);
    const Prize prize(*record);
    UIUtil::SetDisplay(_owned, prize.IsOwned());
    UIUtil::SetText(_name, prize.Name);
    UIUtil::SetText(_title, FieldOf(prize.Style, &MstPlayerStyleRecord::DisplayName));
    UIUtil::SetDisplay(_title, bool(prize.Style));
    UIUtil::SetText(_num, Text(std::to_string(useCount)));
    UIUtil::SetDisplay(_weaponTypeIcon, bool(prize.Style));
    const int64_t rarity = prize.Style ? prize.Style->InitRarityId : FieldOf(prize.Spirit, &MstSpiritRecord::RarityId);
    _rarityStars->Initialize(rarity, rarity);
    // Cells are filled again on each refresh; without this, one tap would run OnTapExchange once
    // for each filling.
    UIUtil::RemoveAllListeners(_exchangeButton);
    UIUtil::AddListener(_exchangeButton, {this, &GachaExchangeListItem::OnTapExchange});
    // At a price of 10, 9 stamps leave the button dead and 10 wake it. The subtraction in the
    // dialog counts on this.
    UIUtil::SetButtonInteractable(_exchangeButton, totalCount >= useCount);
    UIUtil::SetDisplay(_image, false); // until the picture is there
    if (prize.Style)
    {
        _weaponTypeIcon->Initialize(prize.Style->WeaponCategoryId);
        SpriteManager::SetStyleKneeUp(_image, prize.Style->Id,
            GachaUtil::GetImageIdFromStyleId(prize.Style->Id, Master()), SpriteManager::CharaKneeUpPart::All,
            _loadInfo);
    }
    else if (prize.Spirit)
        SpriteManager::SetSpiritWhole(_image, prize.Spirit->Id, _loadInfo);
}

bool GachaExchangeListItem::IsSpiritStockOver() const
{
    return StockDef::IsSpiritStockOver(Master(), Hub()->GetUserLv(), int32_t(Hub()->User().Spirits.size()));
}

void GachaExchangeListItem::OnTapExchange()
{
    if (!GachaScreen::Top()->IsIdle())
        return;
    // Room is checked for a Glim alone; a coat skips it. The test is the reverse of the one in
    // Prize.
    if (_exchangeRecord->StyleId < 1 && IsSpiritStockOver())
        return AskForRoom();
    using enum Dialog::ButtonType;
    const auto question = MakeRef<Dialog::Setting>(
        Message::Get(MstMessageTypeEnum::GachaBarStampTitle), "gacha/GachaExchangeDialogContent");
    question->InitializeContent<GachaExchangeDialogContent>(_exchangeRecord, _totalCount, _useCount);
    question->SetYesNo(MstMessageTypeEnum::Ok, MstMessageTypeEnum::Cancel);
    question->OnClick = {this, [this](Dialog::ButtonType button)
        {
            // Looked up at the answer rather than kept, since the menu may be gone by then.
            const auto menu = GachaManager::GetGachaMenuSequence();
            if (button == Yes && menu)
                menu->OpenGacha({.GachaId = _exchangeRecord->Id, .ExchangeSubId = _exchangeRecord->SubId});
        }};
    GachaScreen::Top()->ShowDialog(question);
}

void GachaExchangeListItem::AskForRoom()
{
    using enum Dialog::ButtonType;
    const auto question = ItemCountCautionDialogContent::Make(MstItemTypeEnum::Spirit);
    question->OnClick = {this, [](Dialog::ButtonType button)
        {
            // Yes opens the spirit screen and nothing more; the exchange isn't taken up again and
            // needs another tap.
            const auto menu = GachaManager::GetGachaMenuSequence();
            if (button == Yes && menu)
                menu->OpenSpiritCustom();
        }};
    GachaScreen::Top()->ShowDialog(question);
}

void GachaExchangeDialogContent::Initialize(
    Ref<const MstGachaBarStampRecord> record, int64_t totalCount, int64_t useCount)
{
    const Prize prize(*record);
    UIUtil::SetText(_message, Message::Get(MstMessageTypeEnum::GachaBarStamp, {useCount, prize.Name}));
    // Noted for coats alone, though IsOwned can tell for Glims too.
    UIUtil::SetDisplay(_ownedNote, prize.Style && prize.IsOwned());
    UIUtil::SetText(_beforeNum, Text(std::to_string(totalCount)));
    // 12 stamps at a price of 10 leave 2. The cell's button needs totalCount to reach useCount,
    // which keeps this from going below zero.
    UIUtil::SetText(_afterNum, Text(std::to_string(totalCount - useCount)));
    _barStampIcon->Initialize(record->Id);
    if (prize.Style)
        SpriteManager::SetStyleFace(
            _image, prize.Style->Id, GachaUtil::GetImageIdFromStyleId(prize.Style->Id, Master()), _loadInfo);
    else if (prize.Spirit)
        SpriteManager::SetSpiritFace(_image, prize.Spirit->Id, _loadInfo);
}

} // namespace App
