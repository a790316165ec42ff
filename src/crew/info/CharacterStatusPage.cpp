/*
 * Puts a character's level, might, bond points and single values on the page. Show works the
 * parameters out twice from one unit, with its gear and without, and hands both results to each
 * row so that they can be set against each other. ShowLevel adds the progress to the next level,
 * for the player's own characters only.
 */
#include "crew/info/CharacterStatusPage.hpp"

#include "core/util/StringExtensions.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "engine/ComponentClass.hpp"
#include "hub/bond/Bonds.hpp"
#include "hub/item/Belongings.hpp"
#include "hub/party/CharacterParameter.hpp"
#include "hub/party/ClientPartyData.hpp"
#include "records/user/chara.hpp"
#include "ui/text/FontSetting.hpp"
#include "ui/UIUtil.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(CharacterStatusPage)

namespace
{

// Whatever isn't listed here stays at its default, so anything new in a unit that should count
// without gear has to be added.
Ref<ClientPartyUnitData> WithoutGear(const ClientPartyUnitData& unit)
{
    const auto bare = MakeRef<ClientPartyUnitData>(ClientPartyUnitData{.Position = unit.Position,
        .UserId = unit.UserId,
        .Chara = unit.Chara,
        .Status = unit.Status,
        .Style = unit.Style,
        .AbilityPanels = unit.AbilityPanels});
    bare->UpdateSkillData();
    return bare;
}

const char* GetMightLook(const StatusParam& param)
{
    // With a base of 1000, a might of 1200 looks up, 900 down, and 1000 gets the mixed look.
    if (param.Might() == param.BaseMight())
        return "Status_UpMix";
    return param.Might() > param.BaseMight() ? "Status_Up" : "Status_Down";
}

} // namespace

void CharacterStatusPage::Show(const ClientPartyUnitData& unit, const MightSetting* setting, bool marksMight)
{
    if (!unit.Chara || !unit.Style)
        return;
    const CharacterParameter withGear(unit, setting), bare(*WithoutGear(unit), setting);
    const StatusParam& param = withGear.GetStatusParam();
    ShowLevel(*unit.Chara, unit.IsOwner());
    SetFontMaterial(_might, marksMight ? GetMightLook(param) : "Status_Normal");
    UIUtil::SetText(_might, StringExtensions::WithComma(param.Might()));
    UIUtil::SetText(
        _totalBondPointText, StringExtensions::WithComma(Hub<Bonds>()->GetCharaTotalBondPoint(unit.Chara->CharaId)));
    for (const Row& row : _rows)
    {
        // The value without gear decides: below 1 the row is hidden, even if gear would raise it.
        const bool isHidden = row.Type == MstCharaStatusTypeEnum::SpellRate
            && bare.GetStatusParam().GetParam(MstCharaStatusTypeEnum::SpellRate) < 1;
        UIUtil::SetDisplay(row.Param, !isHidden);
        // withGear and bare end with Show, so a row must not count on these pointers after
        // Initialize.
        row.Param->Initialize(row.Type, &param, &bare.GetStatusParam());
    }
}

void CharacterStatusPage::ShowLevel(const CharaData& chara, bool isOwner)
{
    const std::string level = std::to_string(chara.Lv);
    const auto most = std::to_string(GetCharaMaxLv(&Hub()->User()));
    UIUtil::SetText(_level, isOwner ? level + " <size=75%>/" + most + "</size>" : level);
    if (!isOwner || Hub<Belongings>()->IsCharaLvMax(chara.Lv))
    {
        UIUtil::SetText(_levelNext, "(NEXT: ---)");
        UIUtil::SetGaugeValue(_levelGauge, 0);
        return;
    }
    // With NextExp 500 and DispExp 120 this shows 380 and fills the gauge to 0.24; a DispExp
    // beyond NextExp shows 0, not a negative number.
    UIUtil::SetText(_levelNext, "(NEXT: " + std::to_string(std::max<int64_t>(chara.NextExp - chara.DispExp, 0)) + ")");
    if (chara.NextExp > 0)
        UIUtil::SetGaugeValue(_levelGauge, std::clamp(float(chara.DispExp) / float(chara.NextExp), 0.f, 1.f));
}

void CharacterStatusPage::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_level, _levelNext, _levelGauge, _might, _totalBondPointText, _rows));
}

} // namespace App
