/*
 * Keeps the branch and date that the build passes in as macros.
 */
#include "core/define/GitRevision.hpp"

namespace App::GitRevision
{

const std::string BranchName = HOVRA_GIT_BRANCH;
const std::string Date = HOVRA_GIT_DATE;

} // namespace App::GitRevision
