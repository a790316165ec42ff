/*
 * Fills a window with a word's title, meaning and speaker, and lets the player turn between its
 * earlier and its evolved page. Initialize looks the record up and opens the page for the player's
 * level; the page buttons then run Turn, which calls ShowPage again with the other level. _level
 * stays the player's own throughout and decides what may be seen, while the level passed to
 * ShowPage is just the page. _isTurning blocks closing and further turns while a page clip plays.
 */
#include "drama/keyword/KeywordInfoWindow.hpp"

#include "data/queries/map/MstKeywordRecordExtensions.hpp"
#include "data/queries/map/MstWorldLayerRecordExtensions.hpp"
#include "records/master/common.hpp"
#include "records/master/keyword.hpp"
#include "records/master/map.hpp"
#include "records/master/player_style.hpp"
#include "records/user/progress.hpp"
#include "ui/UIUtil.hpp"

namespace App
{

HOVRA_COMPONENT(KeywordInfoWindow)

namespace
{

constexpr int32_t WrittenLevel = 2, EvolvedLevel = 3; // of a destiny's word

} // namespace

void KeywordInfoWindow::Bind(SceneFields& fields)
{
    fields.Bind(NAMED(_titleRubyText, _infoText, _closeButton, _speakerStyleTexture, _emblemImage, _evolutionLine,
        _buttonBefore, _buttonAfter, _evolutionBeforeText, _evolutionAfterText, _beforeSquare, _selectBefore,
        _selectAfter, _destinyWordNormal, _destinyWordA, _destinyWordB, _pageAnimation, _keyCharaIcon, _anotherIcon));
}

void KeywordInfoWindow::WhenCreated()
{
    UIUtil::AddListener(_closeButton, {this, &KeywordInfoWindow::OnTapClose});
    UIUtil::AddListener(_buttonBefore, {this, &KeywordInfoWindow::OnTapBackPage});
    UIUtil::AddListener(_buttonAfter, {this, &KeywordInfoWindow::OnTapNextPage});
}

void KeywordInfoWindow::Initialize(const Ref<const KeywordData>& keyword, Callback<void()> onClose)
{
    _callback = std::move(onClose);
    _keyword = Master().Get<MstKeywordRecord>().Get(FieldOf(keyword, &KeywordData::KeywordId));
    _level = FieldOf(keyword, &KeywordData::Lv);
    // A turn from an earlier use may be cut off here before it can clear _isTurning itself. The
    // flag is reset by hand, or the buttons would stay without effect.
    StopRoutines();
    _isTurning = false;
    UIUtil::SetDisplay(_evolutionLine, _keyword && _keyword->KeywordType == MstKeywordTypeEnum::Destiny);
    UIUtil::SetText(_evolutionBeforeText, Text(GetKnownWord(WrittenLevel)));
    UIUtil::SetText(_evolutionAfterText, Text(GetKnownWord(EvolvedLevel)));
    UIUtil::SetColor(_evolutionAfterText, GetRouteColour());
    // Measures the earlier word, so its text must be set by now.
    PlaceSquare();
    ShowPage(_level);
}

std::string KeywordInfoWindow::GetKnownWord(int32_t level) const
{
    const auto element = GetElementRecord(_keyword, level, Master());
    return element && level <= _level ? GetWord(element, false, false, false) : "???";
}

Colour KeywordInfoWindow::GetRouteColour() const
{
    switch (FieldOf(_keyword, &MstKeywordRecord::RouteType))
    {
    case MstDestinyRouteTypeFlags::A: return _destinyWordA;
    case MstDestinyRouteTypeFlags::B: return _destinyWordB;
    default: return _destinyWordNormal;
    }
}

// Puts the square to the left of the earlier word. The width is capped at the label's own: a text
// of 120 in a label of 200, with a square of 20, gives -60 - 20 = -80, while a text of 260 counts
// as 200 and gives -120.
void KeywordInfoWindow::PlaceSquare() const
{
    const float width =
        std::min(_evolutionBeforeText->SizeInOneLine().X, _evolutionBeforeText->GetRect()->GetRect().Width);
    _beforeSquare->GetRect()->AnchoredPosition.X = -width / 2 - _beforeSquare->GetRect()->Size.X;
}

void KeywordInfoWindow::ShowPage(int32_t level)
{
    const auto element = GetElementRecord(_keyword, level, Master());
    UIUtil::SetText(_titleRubyText, Text(GetWord(element, true, true, true)));
    UIUtil::SetText(_infoText, Text(FieldOf(element, &MstKeywordElementRecord::Text)));
    ShowSpeaker(element);

    // With _level 3 the evolved page enables just the way back and the earlier page just the way
    // forward. With _level 2 both buttons are off, as there is no second page to show.
    const bool isEvolved = level >= EvolvedLevel;
    UIUtil::SetColor(_titleRubyText->Get<Label>(), isEvolved ? GetRouteColour() : _destinyWordNormal);
    UIUtil::SetButtonInteractable(_buttonBefore, isEvolved);
    UIUtil::SetButtonInteractable(_buttonAfter, !isEvolved && _level >= EvolvedLevel);
    UIUtil::SetDisplay(_selectBefore, !isEvolved);
    UIUtil::SetDisplay(_selectAfter, isEvolved);
}

// The back key arrives here too, so it is also ignored during a turn.
void KeywordInfoWindow::OnTapClose()
{
    if (!_isTurning)
        _callback();
}

void KeywordInfoWindow::OnTapBackPage()
{
    if (!_isTurning)
        Run(Turn(WrittenLevel, "Back"));
}

void KeywordInfoWindow::OnTapNextPage()
{
    if (!_isTurning)
        Run(Turn(EvolvedLevel, "Next"));
}

Routine KeywordInfoWindow::Turn(int32_t level, std::string clip)
{
    _isTurning = true;
    ShowPage(level);
    // Must come after ShowPage, whose ShowSpeaker sets both the emblem and this icon anew for the
    // page.
    if (_emblemImage->IsEnabled()) // nobody speaks there
        UIUtil::SetDisplay(_anotherIcon, false);
    co_yield UIUtil::WaitForPlayAnimation(_pageAnimation, clip);
    _isTurning = false;
}

void KeywordInfoWindow::ShowSpeaker(const MstKeywordElementRecord* element)
{
    const int64_t charaId = FieldOf(element, &MstKeywordElementRecord::SpeakCharaId);
    const int64_t styleId = FieldOf(element, &MstKeywordElementRecord::SpeakStyleId);
    UIUtil::SetDisplay(_speakerStyleTexture, false); // until it is loaded
    UIUtil::SetDisplay(_emblemImage, charaId <= 0 && styleId <= 0);
    UIUtil::SetDisplay(_keyCharaIcon, IsKeyCharacterSpeaking(element));
    UIUtil::SetDisplay(_anotherIcon, FieldOf(_keyword, &MstKeywordRecord::AnotherFlag) == 1);
    // A character goes before a style when the element names both; when it names neither, the
    // emblem set above stands in and no picture is requested.
    if (charaId > 0)
        SpriteManager::SetCharaKneeUp(_speakerStyleTexture, charaId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
    else if (styleId > 0)
        SpriteManager::SetStyleKneeUp(_speakerStyleTexture, styleId, SpriteManager::CharaKneeUpPart::All, _loadInfo);
}

// The speaker's character is read from the style record, not from SpeakCharaId. Both that style
// and a layer belonging to the word must be found, otherwise the answer is false.
bool KeywordInfoWindow::IsKeyCharacterSpeaking(const MstKeywordElementRecord* element) const
{
    const auto& master = Master();
    const auto style = master.Get<MstPlayerStyleRecord>().Get(FieldOf(element, &MstKeywordElementRecord::SpeakStyleId));
    const auto layer = GetRecordByKeywordId(master, FieldOf(_keyword, &MstKeywordRecord::Id));
    return style && layer && IsKeyCharacter(layer, master, style->CharaId);
}

} // namespace App
