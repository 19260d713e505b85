#include "records/player/data_login.h"

namespace game {

LoginStore& gLoginData = NewRecord<LoginStore>(Owner::Login);

}  // namespace game
