/*
 * Puts the words of a world layer on their pages and keeps them in step as the pages turn.
 * CreateKeywordList picks the start page, fills the fixed slots of page 0 and makes or reuses the
 * words of later pages; UpdateCurrentPage then refreshes visibility, focus and title. Master
 * records tell which word belongs to which slot, by comparing layout names with the names of scene
 * objects, while the user's data supplies the word itself. Pages count from 0 in the code and from
 * 1 on screen.
 */
#include "book/words/KeywordList.hpp"

#include "book/words/PageTurn.hpp"
#include "core/Message.hpp"
#include "data/rules/QueryContext.hpp"
#include "data/user/UserDataExtensions.hpp"
#include "dialogs/DialogManager.hpp"
#include "hub/HubBase.hpp"
#include "records/master/common.hpp"
#include "records/master/keyword.hpp"
#include "records/master/message_ids.hpp"

#include <algorithm>

namespace App
{

HOVRA_COMPONENT(KeywordList)

namespace
{

Ref<const KeywordData> GetKeyword(int64_t keywordId) // the player's; of level 0 when there is none
{
    if (const auto held = GetKeywordData(&Hub()->User(), keywordId))
        return held;
    return MakeRef<KeywordData>(KeywordData{.KeywordId = keywordId});
}

std::string GetLayoutName(const MstKeywordRecord* keyword)
{
    const auto layout = Master().Get<MstKeywordLayoutRecord>().Get(FieldOf(keyword, &MstKeywordRecord::LayoutId));
    return FieldOf(layout, &MstKeywordLayoutRecord::Name);
}

// The ranges are half-open: layout 9 gives page 0, 10 to 115 give page 1, 116 to 129 give page 2,
// and 130 falls back to page 0.
int32_t GetPageOfLayout(int64_t layoutId)
{
    constexpr int64_t FirstOfPageTwo = 10, FirstOfPageThree = 116, End = 130;
    if (layoutId < FirstOfPageTwo || layoutId >= End)
        return 0;
    return layoutId < FirstOfPageThree ? 1 : 2;
}

} // namespace

void KeywordList::Bind(SceneFields& fields)
{
    WordList::Bind(fields);
    fields.Bind(NAMED(_nullTitleRoot, _nullMessageRoot, _nullMaxLevelUp, _destinyWordList, _nullBondWord,
        _wordPosAnimations, _pageNum, _infoTitleText, _messageText, _buttonWordInfo, _messageAnimation,
        _bondWordTemplate, _normalWordTemplate, _cutInTemplate));
}

void KeywordList::WhenCreated()
{
    WordList::WhenCreated();
    _stateMachine.Register(State::ShowWordTypeInfo, {this, &KeywordList::UpdateShowWordTypeInfo});
    UIUtil::AddListener(_buttonWordInfo, {this, &KeywordList::OnTapWordInfo});
    // Stays hidden until PresentGoal has steps to tell of.
    UIUtil::SetDisplay(_nullMessageRoot, false);
}

// ---- the words

void KeywordList::CreateKeywordList()
{
    // Set before the words are placed, since they are initialized with it and the slots of page 0
    // depend on it.
    _currentPage = GetStartPage();
    // The least number of pages; PlaceBondWord raises it as words land on later ones.
    _maxPage = 1;
    PlaceDestinyWords();
    PlaceBondWords();
    // The clip follows from the distance to the start page: when the list opens on page 1, page 0
    // asks for -1 and page 2 for 1.
    for (size_t i = 0; i < _wordPosAnimations.size(); ++i)
        UIUtil::Restart(_wordPosAnimations[i], PageTurn::GetStart(int(i) - _currentPage));
}

int32_t KeywordList::GetStartPage() const
{
    if (_setting.Mode != Mode::NewKeywordGet)
        return 0;
    // Finds the earliest page with a new word and passes over ids without a master record. New
    // words with layouts 120 and 40 lie on pages 2 and 1, so the list opens on 1.
    std::optional<int32_t> first;
    for (const int64_t id : _setting.NewKeywordList)
        if (const auto keyword = Master().Get<MstKeywordRecord>().Get(id))
            first = std::min(first.value_or(INT32_MAX), GetPageOfLayout(keyword->LayoutId));
    return first.value_or(0);
}

void KeywordList::PlaceDestinyWords()
{
    const auto keywords = Master().Get<MstKeywordRecord>();
    for (const auto& word : _destinyWordList)
    {
        const Handle<SceneObject> slot = word->GetSceneObject()->Parent();
        // The row must belong to this world layer, and the layout of its keyword must be called
        // like the word's own object. Rows without a keyword drop out before the lookup.
        const auto row = Master().Get<MstKeywordSetRecord>().Find(
            [&](const MstKeywordSetRecord& set)
            {
                return set.Id == _setting.WorldLayerId && set.KeywordId > 0
                    && GetLayoutName(keywords.Get(set.KeywordId)) == word->GetSceneObject()->Name;
            });
        // Hides the slot when the layer has no word for it or the list opens on a later page. In
        // the second case the word is still initialized below.
        UIUtil::SetDisplay(slot, row && _currentPage == 0);
        if (row)
            word->Initialize({.Parent = slot,
                .Keyword = GetKeyword(row->KeywordId),
                .IsNew = IsNew(row->KeywordId),
                .IsButtonEnabled = IsButtonEnabledMode(),
                .Callback = {this, &KeywordList::OpenWordInfo}});
    }
}

void KeywordList::PlaceBondWords()
{
    for (const MstKeywordSetRecord& set : Master().Get<MstKeywordSetRecord>().Each(_setting.WorldLayerId))
    {
        const auto keyword = Master().Get<MstKeywordRecord>().Get(set.KeywordId);
        const auto type = FieldOf(keyword, &MstKeywordRecord::KeywordType);
        if (type != MstKeywordTypeEnum::Bond && type != MstKeywordTypeEnum::Normal)
            continue;
        // The position of the slot decides the word's index and so its page, which makes the order
        // of _nullBondWord matter. A keyword whose layout has no slot of that name is left out.
        const auto slot = std::ranges::find(
            _nullBondWord, GetLayoutName(keyword), [](const Handle<SceneObject>& object) { return object->Name; });
        if (slot != _nullBondWord.end())
            PlaceBondWord(GetKeyword(set.KeywordId), type, int32_t(slot - _nullBondWord.begin()));
    }
}

void KeywordList::PlaceBondWord(const Ref<const KeywordData>& keyword, MstKeywordTypeEnum type, int32_t slot)
{
    // A word made earlier for this keyword is reused, so building the list again does not create
    // it twice.
    auto word = std::ranges::find(_bondWordList, keyword->KeywordId, &BondWord::GetKeywordId);
    if (word == _bondWordList.end())
    {
        const auto& source = type == MstKeywordTypeEnum::Bond ? _bondWordTemplate : _normalWordTemplate;
        // Inserting can move the vector's storage, so the iterator is taken anew from insert
        // before it is used below.
        word = _bondWordList.insert(word, Instantiate<BondWord>(source, _nullBondWord[size_t(slot)]));
    }
    // Slot 0 gets index PageItemNum, as the indices below it are left to the first page.
    const int32_t index = slot + BondWord::PageItemNum; // the first page is the Question's
    (*word)->Initialize({.Parent = _nullBondWord[size_t(slot)],
        .Keyword = keyword,
        .Index = index,
        .CurrentPage = _currentPage,
        .IsNew = IsNew(keyword->KeywordId),
        .IsButtonEnabled = IsButtonEnabledMode() && keyword->Lv > 0,
        .Callback = {this, &KeywordList::OpenWordInfo}});
    // Page numbers start at 0, so a word on page 2 makes three pages.
    _maxPage = std::max(_maxPage, (*word)->GetPageNum() + 1);
}

bool KeywordList::IsKeywordReady() const
{
    // A destiny word without data has no keyword to show and must not hold up the list.
    const auto isReady = [](const auto& word) { return !word->GetKeywordData() || word->IsReady(); };
    // While new words are presented from page 1 on, the destiny words are not waited for, whether
    // the list opened there or was turned to it.
    const bool isFirstLeft = _setting.Mode == Mode::NewKeywordGet && _currentPage >= 1;
    return (isFirstLeft || std::ranges::all_of(_destinyWordList, isReady))
        && std::ranges::all_of(_bondWordList, isReady);
}

// ---- pages

void KeywordList::TurnPages(bool forward)
{
    for (size_t i = 0; i < _wordPosAnimations.size(); ++i)
        if (const auto clip = PageTurn::GetMove(int(i) - _currentPage, forward); !clip.empty())
            UIUtil::Restart(_wordPosAnimations[i], clip);
}

void KeywordList::UpdateCurrentPage()
{
    UIUtil::SetText(_pageNum, Text(std::to_string(_currentPage + 1)));
    for (const auto& word : _bondWordList)
        ShowBondWord(*word);
    UpdateDepthOfField();
    UpdateTopInfo();
}

void KeywordList::ShowBondWord(BondWord& word)
{
    const auto slot = word.GetParent();
    // The next page stays visible behind the current one, but those further on are hidden: on page
    // 0, the words of page 1 show and those of page 2 do not.
    const bool isDeepBelow = word.GetPageNum() >= _currentPage + 2;
    // Has to be read before the slot is switched on. Only a word that comes back from hiding is
    // initialized again; the others would lose their present state.
    const bool isBack = !isDeepBelow && !slot->IsActive();
    UIUtil::SetDisplay(slot, !isDeepBelow);
    if (isBack)
        word.Initialize({.Parent = slot,
            .Keyword = word.GetKeywordData(),
            .Index = word.GetIndex(),
            .CurrentPage = _currentPage,
            .IsNew = IsNew(word.GetKeywordId()),
            .IsButtonEnabled = IsButtonEnabledMode() && word.GetKeywordData()->Lv > 0,
            .Callback = {this, &KeywordList::OpenWordInfo}});
}

void KeywordList::UpdateDepthOfField()
{
    for (const auto& word : _destinyWordList)
        if (word->GetKeywordData())
            word->PlayAnimation(_currentPage >= 1 ? "ToDoF" : "ToDef");
    for (const auto& word : _bondWordList)
        word->PlayAnimation(word->GetPageNum() == _currentPage ? "ToDef" : "ToDoF");
}

void KeywordList::UpdateTopInfo()
{
    UIUtil::SetDisplay(_nullTitleRoot, true);
    UIUtil::SetDisplay(_buttonWordInfo, IsButtonEnabledMode());
    UIUtil::SetText(_infoTitleText,
        Text(Message::Get(_currentPage == 0 ? MstMessageTypeEnum::DestinyWord : MstMessageTypeEnum::BondWord)));
}

// ---- what the words of this page are

void KeywordList::OnTapWordInfo()
{
    if (IsReady())
        _stateMachine.Next(State::ShowWordTypeInfo);
}

Routine KeywordList::UpdateShowWordTypeInfo()
{
    const bool isFirst = _currentPage == 0;
    const auto dialog = MakeRef<Dialog::Setting>(Dialog::DialogType::App);
    dialog->Title = Message::Get(isFirst ? MstMessageTypeEnum::DestinyWord : MstMessageTypeEnum::BondWord);
    dialog->Message =
        Message::Get(isFirst ? MstMessageTypeEnum::MsgDestinyWordInfo : MstMessageTypeEnum::MsgBondWordInfo);
    dialog->MessageAlignment = TextAlign::Left;
    dialog->SpacingOptions = {.Line = 1.9f};
    // The state changes after the dialog has been waited for, so IsShowDialog holds until then.
    co_yield DialogManager::OpenModal(dialog);
    _stateMachine.Next(State::Idle);
}

} // namespace App
