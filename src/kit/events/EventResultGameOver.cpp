/*
 * Plays the screen after a failed run as a routine that lasts until the player picks a way on.
 * StartIn loads two pictures behind the loading screen, uncovers the result and then idles on
 * _finished. The buttons end that wait through Choose, which hands a scene name to OnClick;
 * changing the scene is left to whoever set that callback.
 */
#include "kit/events/EventResultGameOver.hpp"

#include "core/SceneDefine.hpp"
#include "core/util/Lottery.hpp"
#include "dialogs/NowLoading.hpp"
#include "records/master/common.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(EventResultGameOver)

namespace
{

constexpr std::array<int64_t, 4> CharaIds = {11012, 11011, 11014, 11016};
constexpr int64_t TipsId = 3;

SceneDefine::StaticScene GetTop(MstEventTypeEnum eventType)
{
    using enum SceneDefine::StaticScene;
    switch (eventType)
    {
    case MstEventTypeEnum::SeasonChallenge: return SeasonChallenge;
    case MstEventTypeEnum::Escape: return Escape;
    case MstEventTypeEnum::Rescue: return Rescue;
    default: return Home;
    }
}

} // namespace

void EventResultGameOver::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _anim, _charaImage, _tipsImage, _toTopButton, _toDungeonSelectButton));
}

void EventResultGameOver::WhenCreated()
{
    // _eventType is read at the tap and not here, so the listener can be added before StartIn has
    // stored the type.
    UIUtil::AddListener(_toTopButton, {this, [this] { Choose(SceneDefine::GetName(GetTop(_eventType))); }});
    UIUtil::AddListener(_toDungeonSelectButton,
        {this, [this] { Choose(SceneDefine::GetName(SceneDefine::StaticScene::DungeonSelectMap)); }});
    UIUtil::SetDisplay(_root, false);
}

void EventResultGameOver::Choose(const std::string& scene)
{
    // exchange returns the old value: the first tap sees false and goes on, a second tap on either
    // button sees true and stops. Nothing resets the flag, so one object reports one choice.
    if (std::exchange(_finished, true))
        return;
    OnClick(scene);
}

Routine EventResultGameOver::StartIn(MstEventTypeEnum eventType)
{
    _eventType = eventType;
    const int64_t charaId = CharaIds[size_t(Lottery::Random(CharaIds.size()))];
    SpriteManager::SetCharaKneeUp(_charaImage, charaId, SpriteManager::CharaKneeUpPart::All, _charaLoadInfo);
    SpriteManager::SetTipsImage(_tipsImage, TipsId, _tipsLoadInfo);
    // Both loads are already running, so waiting for them in turn takes as long as the slower one.
    // A load without a state is not waited for.
    for (const auto* load : {&_charaLoadInfo, &_tipsLoadInfo})
        while (load->LoadState && !load->LoadState->IsDone())
            co_yield Frame();
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    UIUtil::SetDisplay(_root, true);
    UIUtil::PlaySafe(_anim, "Default");
    while (!_finished)
        co_yield Frame();
}

} // namespace App
