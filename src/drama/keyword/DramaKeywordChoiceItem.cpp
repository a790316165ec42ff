/*
 * Shows one word with the look that fits its type, level and route, and reports a tap on it
 * through a callback. The two SetKeyword overloads share SetKeywordCore: the one with an index
 * makes a slot that can be chosen, the other a word without working buttons. The animation
 * routines are started by the owner, which also decides which slot plays Select and which plays
 * Hide.
 */
#include "drama/keyword/DramaKeywordChoiceItem.hpp"

#include "data/rules/QueryContext.hpp"
#include "drama/keyword/DramaKeyword.hpp"
#include "drama/keyword/KeywordPage.hpp"
#include "drama/player/DramaSystem.hpp"
#include "records/master/keyword.hpp"

namespace App
{

HOVRA_COMPONENT(DramaKeywordChoiceItem)

void DramaKeywordChoiceItem::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_button, _infoButton, _keywordObjects, _keywordRubyTexts, _animation));
}

void DramaKeywordChoiceItem::OnAwake()
{
    UIUtil::AddListener(_button, {this, &DramaKeywordChoiceItem::OnClick});
    UIUtil::AddListener(_infoButton, {this, &DramaKeywordChoiceItem::OnClickInfo});
    Actor::OnAwake();
}

void DramaKeywordChoiceItem::SetKeyword(int index, int64_t keywordId, int32_t level, Callback<void(int)> onChosen)
{
    SetKeywordCore(keywordId, level);
    _index = index;
    _callback = std::move(onChosen);
    SetButtons(true);
}

void DramaKeywordChoiceItem::SetKeyword(int64_t keywordId, int32_t level)
{
    SetKeywordCore(keywordId, level);
    _index = -1;
    SetButtons(false);
    // Has to follow SetKeywordCore, which shows the info button whenever the word is not empty.
    UIUtil::SetDisplay(_infoButton, false);
}

void DramaKeywordChoiceItem::SetKeywordCore(int64_t keywordId, int32_t level)
{
    _keywordId = keywordId;
    _keywordLevel = level;
    const std::string word = DramaManager::GetKeywordWord(keywordId, level, true);
    KeywordPage::Write(_keywordRubyTexts, word);
    UIUtil::SetDisplay(_infoButton, !word.empty());
    const auto keyword = Master().Get<MstKeywordRecord>().Get(keywordId);
    const Kind kind = keyword ? GetKind(*keyword, level) : Kind::Blank;
    // The kind's number is the index, so _keywordObjects must be bound in the order of the enum.
    for (size_t i = 0; i < _keywordObjects.size(); ++i)
        UIUtil::SetDisplay(_keywordObjects[i], i == size_t(kind));
}

// The level is tested first, so level 0 is Blank whatever the type. A Destiny word at level 2 is
// DestinyBad; at level 3 it is DestinyGoodB on route B and DestinyGoodA on any other.
DramaKeywordChoiceItem::Kind DramaKeywordChoiceItem::GetKind(const MstKeywordRecord& keyword, int32_t level)
{
    if (level <= 0 || GetAfterLevel(keyword.KeywordType) < 0)
        return Kind::Blank;
    if (keyword.KeywordType != MstKeywordTypeEnum::Destiny)
        return Kind::BondOrNormal;
    if (level < 3) // it is nobody's yet
        return Kind::DestinyBad;
    return keyword.RouteType == MstDestinyRouteTypeFlags::B ? Kind::DestinyGoodB : Kind::DestinyGoodA;
}

void DramaKeywordChoiceItem::SetButtons(bool isInteractable)
{
    UIUtil::SetButtonInteractable(_button, isInteractable);
    UIUtil::SetButtonInteractable(_infoButton, isInteractable);
}

Routine DramaKeywordChoiceItem::ShowSelect()
{
    co_yield UIUtil::WaitForPlayAnimation(_animation, "Default");
    SetButtons(true);
}

// Buttons are disabled before the clip starts, so a slot on its way out takes no more taps. The
// clip name is held by value because the routine outlives the call that made it.
Routine DramaKeywordChoiceItem::Leave(std::string clip)
{
    SetButtons(false);
    co_yield UIUtil::WaitForPlayAnimation(_animation, clip);
}

void DramaKeywordChoiceItem::OnClick()
{
    if (_keywordLevel > 0) // a shrug stays one, however often it is tapped
        SetButtons(false);
    _callback(_index);
}

void DramaKeywordChoiceItem::OnClickInfo()
{
    UIUtil::SetButtonInteractable(_button, false);
    if (const auto info = DramaSystem::Instance()->DramaKeyword())
        info->Show(MakeRef<KeywordData>(KeywordData{.KeywordId = _keywordId, .Lv = _keywordLevel}),
            {this, &DramaKeywordChoiceItem::OnInfoClosed});
}

} // namespace App
