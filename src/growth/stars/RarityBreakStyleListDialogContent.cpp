/*
 * Lists the styles of one character that have joined or can be ordered, with the panel points
 * left. MakeSetting passes the style id to Initialize, which collects the styles and gives their
 * number to the grid; the grid then has OnUpdateItem fill its cells by index. The listener is
 * added on creation, before there is a count.
 */
#include "growth/stars/RarityBreakStyleListDialogContent.hpp"

#include "core/Message.hpp"
#include "core/time/TimeUtil.hpp"
#include "data/queries/ability/AbilityPanelUtil.hpp"
#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "data/rules/style/CalcPlayerStyle.hpp"
#include "engine/SceneFields.hpp"
#include "hub/HubBase.hpp"
#include "kit/cells/StyleSelectListItem.hpp"
#include "records/master/chara.hpp"
#include "records/master/message_ids.hpp"

namespace App
{

HOVRA_COMPONENT(RarityBreakStyleListDialogContent)

Ref<Dialog::Setting> RarityBreakStyleListDialogContent::MakeSetting(int64_t styleId)
{
    const auto setting = MakeRef<Dialog::Setting>("", "stars/RarityBreakStyleListDialogContent");
    setting->EnableHeader = false;
    setting->EnableButtonTextOkToClose = true;
    setting->InitializeContent<RarityBreakStyleListDialogContent>(styleId);
    return setting;
}

void RarityBreakStyleListDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_titleText, _panelPointNumText, _endlessGrid, _panelPointIcon));
}

void RarityBreakStyleListDialogContent::WhenCreated()
{
    _endlessGrid->OnUpdateItem().AddListener({this, &RarityBreakStyleListDialogContent::OnUpdateItem});
}

void RarityBreakStyleListDialogContent::Initialize(int64_t styleId)
{
    const auto& master = Master();
    const auto chara = GetChara(master, styleId);
    // The query works with the server's time, so the device's clock doesn't change what is listed.
    const CalcPlayerStyle::Setting setting(master, Hub()->User(), TimeUtil::ServerTime());
    // Styles are matched by character id, and those without a character are passed over; if the
    // given style has none, the list stays empty. Entries are added without clearing, so
    // Initialize is meant to run once for each dialog.
    for (const auto& style : CalcPlayerStyle::GetJoindAndJoinOrderableStyleDatas(master, setting))
        if (const auto owner = GetChara(master, style->StyleId); owner && chara && owner->Id == chara->Id)
            _sameCharaStyleList.push_back(style);
    UIUtil::SetText(_titleText, Message::Get(MstMessageTypeEnum::AllStyleList, {GetDisplayName(chara)}));
    _panelPointIcon->InitializeByStyleId(GetSceneObject(), styleId);
    UIUtil::SetText(_panelPointNumText, std::to_string(AbilityPanelUtil::GetRemainPoint(styleId)));
    _endlessGrid->FitLine();
    // Comes last, because from here on the grid may ask for cells, and these read the finished
    // list.
    _endlessGrid->SetMaxItemCount(int(_sameCharaStyleList.size()));
}

void RarityBreakStyleListDialogContent::OnUpdateItem(int index, SceneObject* cell)
{
    // With three styles, indexes 0 to 2 are filled and a cell for 3 is left untouched.
    if (index >= int(_sameCharaStyleList.size()))
        return;
    const auto item = cell->Get<StyleSelectListItem>();
    item->Initialize(
        _sameCharaStyleList[size_t(index)], StyleSelectListItem::Mode::AbilityPanel, SortParam::Type::Index);
    // The cells are only to be looked at, so their button is off.
    item->SetButton(false);
    item->SetNewBadge(true);
}

} // namespace App
