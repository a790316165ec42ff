#pragma once
#include "book/words/BookWord.hpp"
#include "records/master/keyword_names.hpp"

#include <array>

namespace App
{

// A word that a Question needs. Nobody remembers it at first; then only that there was something, then the thing, and
// at last whose it was. A new one stands there as it was before, until it is revealed.
class DestinyWord final : public BookWord
{
public:
    enum class WordType
    {
        Normal,
        Blank,
        Dead,
        DestinyA,
        DestinyB,
        Unknown
    };
    struct Setting
    {
        Handle<SceneObject> Parent; // its slot
        Ref<const KeywordData> Keyword;
        bool IsNew = false, IsButtonEnabled = true;
        OnTap Callback;
    };

    void Initialize(const Setting& setting); // may be called again
    WordType GetWordType() const { return _wordType; }
    bool IsNew() const { return _isNew; }

    Routine PlayDeathAnimation() { return Reveal(GetDeath()); }
    Routine PlayBadAnimation() { return Reveal(GetBad()); }
    Routine PlayEvolutionAnimation() { return Reveal(GetEvolution()); }
    // At once; no other one is played afterwards.
    void SkipDeathAnimation() { Skip(GetDeath()); }
    void SkipBadAnimation() { Skip(GetBad()); }
    void SkipEvolutionAnimation() { Skip(GetEvolution()); }

private:
    struct Change
    {
        WordType From, To;
        const char *OutClip, *InClip;
        SeMap::BundleCue Sound;
    };

    void Bind(SceneFields& fields) override;
    const WordLook& Look() const override { return Look(_wordType); }
    const WordLook& Look(WordType type) const { return _looks[size_t(type)]; }
    Routine UpdateWait() override;
    Routine UpdateAnimation() override;
    void UpdateIdle() override;
    void AdjustSquare() override;
    void AdjustLine() override;

    WordType GetWordType(int32_t level) const;
    std::string GetBookWord(int32_t level) const;
    static Change GetDeath();
    static Change GetBad();
    Change GetEvolution() const;
    Routine Reveal(Change change);
    void Skip(const Change& change);
    void ShowRevealed(const Change& change);

    std::array<WordLook, 6> _looks; // by type
    Ref<const MstKeywordRecord> _keyword;
    WordType _wordType = WordType::Unknown;
    bool _isNew = false, _isSkipAnimation = false;
};

} // namespace App
