#include "kit/icons/PanelPointIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(PanelPointIcon)

void PanelPointIcon::InitializeByCharaId(const Handle<SceneObject>& parent, int64_t charaId)
{
    _charaIcon->InitializeByCharaId(parent, charaId);
    SetNum(false, 0);
    SetBase(false);
}

void PanelPointIcon::InitializeByStyleId(const Handle<SceneObject>& parent, int64_t styleId)
{
    if (const auto style = MasterdataAccessor::Instance().Get<MstPlayerStyleRecord>().Get(styleId))
        InitializeByCharaId(parent, style->CharaId);
}

void PanelPointIcon::SetNum(bool dispNum, int64_t num)
{
    UIUtil::SetDisplay(_baseNum, dispNum);
    UIUtil::SetText(_baseNumText, std::to_string(num));
}

void PanelPointIcon::SetBase(bool onOff) { UIUtil::SetDisplay(_base, onOff); }

} // namespace App
