/*
 * Presents a bookmark that was gained. Setup fills the texts from the world layer and requests the
 * picture, and has to come before PlayStart, since _loadInfo carries the load from one to the
 * other. BookMarkGetCanvas runs the whole course: entrance, tap, exit.
 */
#include "kit/rewards/BookMarkGet.hpp"

#include "audio/AudioManager.hpp"
#include "core/Message.hpp"
#include "data/master/MasterdataAccessor.hpp"
#include "data/rules/common/FieldOf.hpp"
#include "engine/ComponentClass.hpp"
#include "records/master/map.hpp"
#include "records/master/message_ids.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(BookMarkGet)
HOVRA_COMPONENT(BookMarkGetCanvas)

void BookMarkGet::Setup(const Setting& setting)
{
    constexpr int64_t RibbonPropsId = 2;
    const auto layer = Master().Get<MstWorldLayerRecord>().Get(setting.WorldLayerId);
    const std::string name = FieldOf(layer, &MstWorldLayerRecord::LayerName);
    // Each layer type other than the main story gets the event wording.
    const bool isMainStory = FieldOf(layer, &MstWorldLayerRecord::LayerType) == MstWorldLayerTypeEnum::MainStory;
    UIUtil::SetDisplay(_title, !setting.Title.empty());
    UIUtil::SetText(_title, Text(setting.Title));
    UIUtil::SetText(_textGetMessage, Message::Get(MstMessageTypeEnum::GetBookMark, {name}));
    UIUtil::SetText(_textGetDetail,
        Message::Get(
            isMainStory ? MstMessageTypeEnum::BookMarkMainDetail : MstMessageTypeEnum::BookMarkEventDetail, {name}));
    SpriteManager::SetDramaPropsImage(_image, RibbonPropsId, _loadInfo);
}

Routine BookMarkGet::PlayStart()
{
    // Waiting before the sound and the display keeps the ribbon from appearing without its
    // picture; with no load state there is nothing to wait for.
    if (_loadInfo.LoadState)
        co_yield _loadInfo.LoadState;
    AudioManager::PlaySe(SeMap::BundleCue::Se_Bookmark_Use_01);
    UIUtil::SetDisplay(_root, true);
    co_yield UIUtil::WaitForPlayAnimation(_anim, "Default");
    UIUtil::PlaySafe(_anim, "Loop");
    // The loop plays on during this pause. As the canvas shows its tap prompt only after PlayStart
    // has ended, a tap cannot cut the first second short.
    co_yield Seconds{1};
}

Routine BookMarkGet::PlayOut() { return UIUtil::WaitForPlayAnimation(_anim, "Out"); }

Routine BookMarkGetCanvas::PlayStart()
{
    co_yield _bookMarkGet->PlayStart();
    _tapScreen->Show();
    co_yield _tapScreen->WaitForTap();
    _tapScreen->Dismiss(false);
    co_yield _bookMarkGet->PlayOut();
}

} // namespace App
