#pragma once
#include "draws/show/GachaMovie.hpp"
#include "draws/show/GachaResumeListItem.hpp"
#include "draws/show/TapToSkip.hpp"
#include "engine/sequence/Director.hpp"

namespace App
{

// All that was drawn hangs there, still wrapped. How it is wrapped says how good it is; some of it says so late.
class GachaResume final : public QelComponent
{
public:
    Routine Play(List<Ref<GachaOpenData>> units, GachaMovie::Choice choice);

private:
    using Rarity = GachaResumeListItem::Rarity;

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetItems(const List<Ref<GachaOpenData>>& units, GachaMovie::Choice choice);
    void SetTracks(size_t count, GachaMovie::Choice choice, bool isRare);
    void OnMark(const SequenceMark& mark);
    void OnSkip(SequenceSkip& skip);
    void ShowEffect(Rarity rarity);

    Handle<Director> _director;
    std::vector<Handle<GachaResumeListItem>> _listItems; // as many as a draw can bring
    Handle<AppButton> _touchBlock;
    Handle<SceneObject> _silverEffect, _goldEffect;

    GachaMovie::MovieType _movieType{};
    Rarity _begin{}, _upGrade{}; // the best of all
    TapToSkip _tap;
    bool _isSkipped = false;
};

} // namespace App
