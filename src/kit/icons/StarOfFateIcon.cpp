#include "kit/icons/StarOfFateIcon.hpp"

#include "data/master/MasterdataAccessor.hpp"
#include "records/master/player_style.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(StarOfFateIcon)

void StarOfFateIcon::Initialize(const Handle<SceneObject>& parent, int64_t styleId)
{
    if (!MasterdataAccessor::Instance().Get<MstPlayerStyleRecord>().Get(styleId))
        return;
    _charaIcon->InitializeByStyleId(parent, styleId);
    SetBase(false);
    UIUtil::SetDisplay(_baseNum, false);
}

void StarOfFateIcon::SetBase(bool onOff) { UIUtil::SetDisplay(_base, onOff); }

void StarOfFateIcon::SetNum(bool dispNum, int64_t num)
{
    UIUtil::SetDisplay(_baseNum, dispNum);
    UIUtil::SetText(_baseNumText, std::to_string(num));
}

} // namespace App
