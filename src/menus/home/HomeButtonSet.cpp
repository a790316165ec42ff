/*
 * Turns a group of typed buttons into scene changes. Initialize takes each button's lock from
 * GetHomeWay; a tap asks again, so that it follows the present state, and then either hands a Way
 * to OnTranslateScene or shows the notice.
 */
#include "menus/home/HomeButtonSet.hpp"

#include "core/Message.hpp"
#include "core/time/AppTimeUtil.hpp"
#include "dialogs/SimpleInformation.hpp"
#include "records/master/home.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(HomeButtonSet)
HOVRA_COMPONENT(MainButtonSet)

void HomeButtonSet::Entry::Bind(SceneFields& fields) { fields.Bind(NAMED(Button, Type)); }

void HomeButtonSet::Initialize()
{
    for (const Entry& entry : _buttons)
    {
        const HomeWay way = GetHomeWay(entry.Type);
        // Only IsLocked closes the button. A way without a scene for another reason still looks
        // open, and OnTap tells its notice.
        entry.Button->Initialize(!way.IsLocked, way.Notice);
        entry.Button->OnButtonTap = {this, [this, type = entry.Type] { OnTap(type); }};
    }
    SetButton(true);
}

void HomeButtonSet::SetButton(bool enable)
{
    for (const Entry& entry : _buttons)
        entry.Button->SetInteractable(enable);
}

void HomeButtonSet::ShowNews(bool isShown)
{
    for (const Entry& entry : _buttons)
        entry.Button->ShowNews(isShown);
}

HomeButton* HomeButtonSet::Find(MstHomeButtonTypeEnum type) const
{
    // The first match wins, so OnTap finds the tapped button's own Way only if each type occurs
    // once.
    const auto found = std::ranges::find(_buttons, type, &Entry::Type);
    return found == _buttons.end() ? nullptr : static_cast<HomeButton*>(found->Button);
}

void HomeButtonSet::OnTap(MstHomeButtonTypeEnum type)
{
    if (AppTimeUtil::CheckReloginDialog())
        return OnRelogin();
    HomeWay way = GetHomeWay(type);
    const std::string here = GetSceneObject()->GetScene()->Name(); // the active one may be a field behind it
    // Replacing the way drops its scene, which sends the tap to the notice below.
    if (way.Scene && SceneDefine::GetName(*way.Scene) == here)
        way = {{}, Message::Get(MstMessageTypeEnum::MsgCurrentScene)};
    if (way.Scene)
        OnTranslateScene(Find(type)->GetWay().value_or(*way.Scene));
    else
        SimpleInformation::Tell(way.Notice);
}

} // namespace App
