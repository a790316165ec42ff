#pragma once
#include "book/words/BookWord.hpp"

#include <array>

namespace App
{

// A word that brings people closer, or any other one that stories give. Only a shrug, until it is known.
class BondWord final : public BookWord
{
public:
    static constexpr int32_t PageItemNum = 16; // words on a page

    struct Setting
    {
        Handle<SceneObject> Parent; // its slot
        Ref<const KeywordData> Keyword;
        int32_t Index = 0; // among all words
        int32_t CurrentPage = 0; // that is being read
        bool IsNew = false, IsButtonEnabled = true;
        OnTap Callback;
    };

    void Initialize(const Setting& setting); // may be called again
    int32_t GetIndex() const { return _index; }
    int32_t GetPageNum() const { return _index / PageItemNum; }

    void PlayGetAnimation();
    void SkipGetAnimation();

private:
    enum class Status
    {
        Normal,
        Unknown
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    const WordLook& Look() const override { return Look(_status); }
    const WordLook& Look(Status status) const { return _looks[size_t(status)]; }
    Routine UpdateWait() override;
    Routine UpdateAnimation() override;
    Routine UpdateGetAnimation();
    void AdjustSquare() override;
    void AdjustLine() override;
    bool IsKnown() const { return _keywordData && _keywordData->Lv >= 1; }
    void SetButton(bool isInteractable);
    void Rest(); // in the look that it has now
    void ShowGot();

    std::array<WordLook, 2> _looks; // by status
    Status _status = Status::Unknown;
    int32_t _index = 0;
};

} // namespace App
