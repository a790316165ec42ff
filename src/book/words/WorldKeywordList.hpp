#pragma once
#include "book/words/WordList.hpp"
#include "book/words/WorldKeywords.hpp"

namespace App
{

class WorldKeywordPage;

// The words of the wide world, or of one event. However many pages they take, there are never more than three objects.
class WorldKeywordList final : public WordList
{
private:
    void Bind(SceneFields& fields) override;
    void CreateKeywordList() override;
    bool IsKeywordReady() const override;
    void TurnPages(bool forward) override;
    void UpdateCurrentPage() override;
    Routine PresentNewKeywords() override;
    void SkipPresentation() override;

    void FillPage(WorldKeywordPage& page, int32_t number);
    WorldKeywordPage* FindPage(int32_t number) const; // null while no object shows it

    Ref<const Template> _worldKeywordPageTemplate;

    WorldKeywordPages _pageSettingList;
    std::vector<Handle<WorldKeywordPage>> _pageList;
};

} // namespace App
