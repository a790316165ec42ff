#pragma once
#include "kit/rewards/ResultItemGet.hpp"
#include "ui/text/QelUITextCountUp.hpp"

namespace App
{

// The same after a fight for the wall: what each thing was given for, and how many shells and pieces the player has
// now. kit/ResultItemGetWd.json
class ResultItemGetWd final : public ResultItemGet
{
public:
    int64_t WdEventId = 0; // whose shells and pieces; 0: neither

private:
    struct Counter
    {
        Handle<SceneObject> Root;
        Handle<QelUITextCountUp> Number;
        int64_t Gained = 0;

        void Bind(SceneFields& fields) { fields.Bind(NAMED(Root, Number)); }
        void Show(int64_t total) const;
    };

    void Bind(SceneFields& fields) override;
    void WhenCreated() override;
    void SetupIcons(const List<Ref<ItemModel>>& items) override;
    Routine WaitBeforeTap() override;
    void SetupWdTag(const ItemModel& item, SceneObject* tag);
    void SetupWdItemInfo();
    static Routine CountUp(Handle<QelUITextCountUp> number);

    std::vector<Handle<SceneObject>> _wdTagObjList; // one below each icon, with a label
    Counter _cannonShells, _pieces;
    Colour _wgTagColorDefault, _wgTagColorLucky;
    bool _isTagged = false;
};

} // namespace App
