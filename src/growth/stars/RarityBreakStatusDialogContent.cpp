/*
 * Fills a dialog that sets a style as it is now beside what it would be at rarityId, with the
 * StarOfFate needed, held and left. MakeSetting passes both ids to Initialize, which reads the
 * user's data and writes the parts once. Nothing is spent here.
 */
#include "growth/stars/RarityBreakStatusDialogContent.hpp"

#include "data/rules/style/StarsOfFate.hpp"
#include "data/rules/style/StyleRarity.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "engine/SceneFields.hpp"
#include "growth/stars/PanelDetail.hpp"
#include "hub/style/Styles.hpp"
#include "records/user/chara.hpp"

namespace App
{

HOVRA_COMPONENT(RarityBreakStatusDialogContent)

Ref<Dialog::Setting> RarityBreakStatusDialogContent::MakeSetting(int64_t styleId, int64_t rarityId)
{
    const auto setting = MakeRef<Dialog::Setting>("", "stars/RarityBreakStatusDialogContent");
    setting->EnableHeader = false;
    setting->EnableButtonTextOkToClose = true;
    setting->InitializeContent<RarityBreakStatusDialogContent>(styleId, rarityId);
    return setting;
}

void RarityBreakStatusDialogContent::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_plate, _styleImage, _starOfFateIcon, _resultStatus, _currentStarList, _afterStarList,
        _needNumText, _haveNumText, _afterNumText, _notEnoughText));
}

void RarityBreakStatusDialogContent::Initialize(int64_t styleId, int64_t rarityId)
{
    const auto& master = Master();
    const auto style = GetStyleData(&Hub()->User(), styleId);
    _styleImage->Show(Hub<Styles>()->GetStyleImageId(styleId));
    _plate->Initialize(styleId);
    // Picture and plate need only the id. Everything below needs the user's own data, so for a
    // style they don't have it stays as the template has it.
    if (!style)
        return;
    _starOfFateIcon->Initialize(GetSceneObject(), styleId);
    const int64_t now = GetStyleRarityId(styleId);
    const int64_t most = GetMaxRarity(GetStyleRecord(style), master);
    _resultStatus->OnTapAbilityItem = {this, [this](const Ref<const MstAbilityPanelSetRecord>& panel)
        { Do({this, [panel] { return ShowPanelDetail(panel); }}); }};
    _resultStatus->Initialize(styleId, now, rarityId, style->PartRarityBreakCnt, false);
    _resultStatus->PlayPanelPtLoopAnim();
    // Both rows are drawn against the same maximum, so they differ only in lit stars.
    _currentStarList->NormalDisp(now, most);
    _afterStarList->NormalDisp(rarityId, most);

    const int64_t cost = GetNeedStarOfFate(style, master, rarityId), held = GetCurrentStarOfFate(styleId);
    UIUtil::SetText(_needNumText, std::to_string(cost));
    UIUtil::SetText(_haveNumText, std::to_string(held));
    // Holding 50 at a cost of 30 leaves 20. Holding 10 shows 10, not -20, together with the note
    // that it isn't enough.
    UIUtil::SetText(_afterNumText, std::to_string(held < cost ? held : held - cost));
    UIUtil::SetDisplay(_notEnoughText, held < cost);
}

} // namespace App
