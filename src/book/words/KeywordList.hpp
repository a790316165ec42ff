#pragma once
#include "book/words/BondWord.hpp"
#include "book/words/DestinyWord.hpp"
#include "book/words/WordList.hpp"

namespace App
{

// The words of a town: on its first page those that the Question needs, on the next ones all others. Each has its place
// there, the object that is called like its layout.
class KeywordList final : public WordList
{
public:
    bool IsShowDialog() const { return _stateMachine.IsState(State::ShowWordTypeInfo); }

private:
    enum class SkipStep // what a tap makes shorter
    {
        Destiny,
        PageTwo,
        PageThree
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;

    void CreateKeywordList() override;
    bool IsKeywordReady() const override;
    void TurnPages(bool forward) override;
    void UpdateCurrentPage() override;
    Routine PresentNewKeywords() override;
    Routine PresentGoal() override;
    void SkipPresentation() override;

    int32_t GetStartPage() const;
    void PlaceDestinyWords();
    void PlaceBondWords();
    void PlaceBondWord(const Ref<const KeywordData>& keyword, MstKeywordTypeEnum type, int32_t slot);
    void ShowBondWord(BondWord& word);
    void UpdateDepthOfField();
    void UpdateTopInfo();
    void OnTapWordInfo();
    Routine UpdateShowWordTypeInfo();

    // New words
    void SortNewKeywords();
    Routine RevealDestinyWords();
    Routine RevealBondWords(SkipStep step, int32_t page);
    static Routine Reveal(Handle<DestinyWord> word);
    static void SkipReveal(DestinyWord& word);
    Routine ShowKeywordCutIn();
    Routine ShowMaxLevelUpDialog();

    Handle<SceneObject> _nullTitleRoot, _nullMessageRoot, _nullMaxLevelUp;
    std::vector<Handle<DestinyWord>> _destinyWordList; // each in a slot of its own
    std::vector<Handle<SceneObject>> _nullBondWord; // slots, by pages
    std::vector<Handle<ClipPlayer>> _wordPosAnimations; // of the pages
    Handle<Label> _pageNum, _infoTitleText, _messageText;
    Handle<AppButton> _buttonWordInfo;
    Handle<ClipPlayer> _messageAnimation;
    Ref<const Template> _bondWordTemplate, _normalWordTemplate, _cutInTemplate;

    std::vector<Handle<BondWord>> _bondWordList;
    std::vector<Handle<DestinyWord>> _newDestinyWordList;
    std::vector<Handle<BondWord>> _newBondWordPageTwoList, _newBondWordPageThreeList;
    SkipStep _skipStep{};
    bool _isSkipNewKeyword = false;
};

} // namespace App
