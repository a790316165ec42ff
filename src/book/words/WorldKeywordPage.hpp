#pragma once
#include "book/words/BondWord.hpp"

namespace App
{

// A page of words, each in a slot: the one that is called like its layout, else the next one that is free.
class WorldKeywordPage final : public QelComponent
{
public:
    struct Setting
    {
        int32_t Page = 0, CurrentPage = 0; // this one, and the one that is being read
        List<Ref<const KeywordData>> KeywordList;
        List<int64_t> NewKeywordList; // still to be revealed
        bool IsButtonEnabled = true;
        BookWord::OnTap OpenWordInfo;
    };

    void Initialize(const Setting& setting); // also with another page's words
    int32_t GetPageNum() const { return _page; }
    void MovePage(int32_t currentPage, bool forward); // which is still the old one
    void ShowWords(bool isRead); // only on the page that is read
    bool IsReady() const;

    bool IsExistNewKeyword() const { return !_newWords.empty(); }
    Routine NewKeywordGetAnimation();
    void SkipNewKeywordGetAnimation(); // nothing before it has begun

private:
    void Bind(SceneFields& fields) override;
    Handle<SceneObject> FindSlot(int64_t keywordId) const;
    Handle<BondWord> GetWord(SceneObject* slot);

    std::vector<Handle<SceneObject>> _nullKeywordRoot; // the slots
    Handle<ClipPlayer> _wordPosAnimation;
    Ref<const Template> _bondWordTemplate;

    std::vector<Handle<BondWord>> _words, _newWords; // the first ones stay in their slots
    std::vector<BondWord::Setting> _placed; // which of them belong to this page, and what they say
    int32_t _page = 0;
    bool _isSkipNewKeyword = true;
};

} // namespace App
