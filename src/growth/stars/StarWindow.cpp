/*
 * Carries a window for one style from opening to closing. Open stores the id and starts PlayIn,
 * where the derived Initialize fills the window or declines; Close plays it out, and Leave resets
 * it. _styleId is also the open flag, which RarityBreakSequence polls to learn when the window is
 * done.
 */
#include "growth/stars/StarWindow.hpp"

#include "data/queries/chara/MstCharaRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "data/queries/shop/MstShopExchangeRecordExtensions.hpp"
#include "data/queries/style/MstPlayerStyleRecordExtensions.hpp"
#include "engine/SceneFields.hpp"
#include "hub/item/Belongings.hpp"
#include "records/master/chara.hpp"
#include "records/master/player_style.hpp"
#include "records/master/shop.hpp"

namespace App
{

void StarWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_executeButton, _toShopButton, _cancelButton, _styleImage, _bgKeyCharacter, _animation));
}

void StarWindow::WhenCreated()
{
    OnTap(_executeButton, {this, &StarWindow::Execute});
    UIUtil::AddListener(_cancelButton, {this, &StarWindow::Close});
    UIUtil::AddListener(_toShopButton,
        {this, [this]
            {
                if (IsIdle())
                    OnTranslateShop();
            }});
}

Ref<const MstPlayerStyleRecord> StarWindow::Style() const { return Master().Get<MstPlayerStyleRecord>().Get(_styleId); }

void StarWindow::Open(int64_t styleId)
{
    if (IsOpen() || styleId < 1)
        return;
    // Set before PlayIn starts, since Style and the derived Initialize work from it.
    _styleId = styleId;
    UIUtil::SetDisplay(this, true);
    Do({this, &StarWindow::PlayIn});
}

void StarWindow::Close()
{
    if (IsOpen())
        Do({this, &StarWindow::PlayOut});
}

Routine StarWindow::PlayIn()
{
    const auto& master = Master();
    // The character is checked first, so Initialize isn't called for an unknown one. A window that
    // declines leaves at once, without the "Out" clip.
    if (!GetChara(master, _styleId) || !Initialize())
    {
        Leave();
        co_return;
    }
    UIUtil::SetDisplay(_bgKeyCharacter, IsKeyCharacter(master, Style()->CharaId));
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
}

Routine StarWindow::PlayOut()
{
    // The window counts as open until this clip has ended, so the list doesn't come back too
    // early.
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Out");
    Leave();
}

void StarWindow::Leave()
{
    HideHeader();
    UIUtil::SetDisplay(this, false);
    // Cleared last: whoever waits on IsOpen goes on only when header and window are hidden.
    _styleId = 0;
}

void StarWindow::ShowStarOfFate()
{
    OnUpdateHeaderStarOfFate(true, _styleId, Hub<Belongings>()->GetCurrentStarOfFate(_styleId));
}

void StarWindow::UpdateShopButton()
{
    UIUtil::SetButtonInteractable(
        _toShopButton, GetStarDustExchangeRecord(_styleId) && !IsHero(GetChara(Master(), _styleId)));
}

} // namespace App
