/*
 * Shows what a partial rarity break changes, as a preview or, with result set, as an outcome.
 * Initialize writes both counts, works out the style's status for each and lists the values that
 * rose. A tap calls OnTapTouchBlock before the window is destroyed, so the callback still finds it
 * in place.
 */
#include "kit/results/PartRarityBreakInfoWindow.hpp"

#include "core/Message.hpp"
#include "data/queries/style/PlayerStyleStatusParam.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "hub/HubBase.hpp"
#include "records/master/message_ids.hpp"
#include "records/master/player_style.hpp"
#include "records/user/chara.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(PartRarityBreakInfoWindow)

void PartRarityBreakInfoWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_touchBlock, _titleText, _paramUpListItems, _tapScreenCover, _beforeCurrentCntText,
        _beforeMaxCntText, _afterCurrentCntText, _afterMaxCntText));
}

void PartRarityBreakInfoWindow::WhenCreated()
{
    UIUtil::AddListener(_touchBlock, {this, &PartRarityBreakInfoWindow::OnTapBack});
}

void PartRarityBreakInfoWindow::OnTapBack()
{
    OnTapTouchBlock();
    GetSceneObject()->Destroy();
}

void PartRarityBreakInfoWindow::Initialize(
    bool result, int64_t styleId, int64_t beforePartRarityBreakCnt, int64_t afterRarityBreakCnt)
{
    UIUtil::SetText(_titleText,
        Message::Get(result ? MstMessageTypeEnum::PartRarityBreakSuccess : MstMessageTypeEnum::PartRarityBreakInfo));
    UIUtil::SetText(_beforeCurrentCntText, std::to_string(beforePartRarityBreakCnt));
    UIUtil::SetText(_afterCurrentCntText, std::to_string(afterRarityBreakCnt));
    // The limit is one constant for both sides; only the current counts differ.
    for (Label* most : {_beforeMaxCntText, _afterMaxCntText})
        UIUtil::SetText(most, std::to_string(PartsOfRarityBreak));
    UIUtil::SetDisplay(_tapScreenCover, result);

    const UserData& user = Hub()->User();
    const auto style = GetStyleData(&user, styleId);
    // Level and rarity come from the user's present data for both counts, so the difference stems
    // from the partial steps alone. Without character data the level is 1; without style data the
    // initial rarity and the full breaks are 0.
    const auto paramAfter = [&](int64_t count)
    {
        const auto master = Master().Get<MstPlayerStyleRecord>().Get(styleId);
        const auto chara = master ? GetCharaData(&user, master->CharaId) : nullptr;
        return CreatePlayerStyleStatusParam(styleId, chara ? chara->Lv : 1,
            style ? style->InitRarityWhenAcquisition : 0, style ? style->RarityBreakCnt : 0, int32_t(count));
    };
    const auto risen = GetRisenValues(paramAfter(beforePartRarityBreakCnt), paramAfter(afterRarityBreakCnt));
    // Rows left over are hidden: three risen values in five rows fill the first three. Values
    // beyond the last row are not shown.
    for (size_t i = 0; i < _paramUpListItems.size(); ++i)
    {
        UIUtil::SetDisplay(_paramUpListItems[i], i < risen.size());
        if (i < risen.size())
            _paramUpListItems[i]->Initialize(risen[i]);
    }
}

} // namespace App
