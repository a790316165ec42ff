/*
 * Runs the screen after a defeat. StartIn loads a picture, picks a tip, uncovers the screen and
 * then idles until a button is tapped; Choose ends that wait and passes the name of the next scene
 * to OnClick.
 */
#include "results/QuestGameOver.hpp"

#include "core/SceneDefine.hpp"
#include "data/rules/common/RandUtil.hpp"
#include "data/rules/map/LayerOrder.hpp"
#include "dialogs/NowLoading.hpp"
#include "engine/ComponentClass.hpp"
#include "menus/home/HomeVisit.hpp"
#include "records/master/map.hpp"
#include "ui/UIUtil.hpp"

#include <array>

namespace App
{

HOVRA_COMPONENT(QuestGameOver)

void QuestGameOver::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_root, _anim, _charaImage, _tips, _toQuestSelectButton, _toReinforceButton));
}

void QuestGameOver::WhenCreated()
{
    UIUtil::SetDisplay(_root, false);
    using enum SceneDefine::StaticScene;
    UIUtil::AddListener(
        _toQuestSelectButton, {this, [this] { Choose(SceneDefine::GetName(DungeonSelectMap), false); }});
    UIUtil::AddListener(_toReinforceButton, {this, [this] { Choose(SceneDefine::GetName(Home), true); }});
}

void QuestGameOver::Choose(const std::string& sceneName, bool isUpgrade)
{
    // Only the first tap on either button counts, so OnClick is called once. The flag is not set
    // back, so a component serves one showing.
    if (std::exchange(_finished, true))
        return;
    // Or-ing keeps a request that was already set when the other button is tapped.
    HomeVisit::ForceOpenUpgradeMenu |= isUpgrade;
    OnClick(sceneName);
}

Routine QuestGameOver::StartIn(int64_t worldLayerId, bool isDestinyBattle, bool isLvMaxKeywordComplete)
{
    constexpr std::array<int64_t, 4> CharaIds{11012, 11011, 11014, 11016};
    const int64_t chara = CharaIds[size_t(RandUtil().NextInt(int32_t(CharaIds.size())))];
    SpriteManager::SetCharaKneeUp(_charaImage, chara, SpriteManager::CharaKneeUpPart::All, _charaLoadInfo);
    // The picture is waited for while the loading screen still covers everything.
    if (_charaLoadInfo.LoadState)
        co_yield _charaLoadInfo.LoadState;
    const bool isTutorial = IsTutorial(Master().Get<MstWorldLayerRecord>(), worldLayerId);
    const bool lacksWords = isDestinyBattle && !isTutorial && !isLvMaxKeywordComplete;
    // The bool serves as index: false shows tip 0, true shows tip 1.
    for (size_t i = 0; i < _tips.size(); ++i)
        UIUtil::SetDisplay(_tips[i], i == size_t(lacksWords));
    co_yield NowLoading::Instance()->HideAndWaitFinish();
    UIUtil::SetDisplay(_root, true);
    UIUtil::Restart(_anim, "Default");
    while (!_finished)
        co_yield Frame{};
}

} // namespace App
