#pragma once
#include "home/HomeCharacter.hpp"

namespace App
{

// Who stands on the shore after the service's end: everybody who has joined, one at a time. Whoever it was last stands
// there again.
class RecoHomeCharacter final : public HomeCharacter
{
public:
    static std::vector<int64_t> GetStyleIds();
    static void LoadRecollectionPrefs(); // on the way there from the title
    void UpdateRecoSave() const; // who it is now

private:
    std::vector<int64_t> GetHomeStyleIdList() const override { return GetStyleIds(); }
    int GetNextVisitor(int index, int) const override { return index; }
    void WhenDestroyed() override;
};

} // namespace App
