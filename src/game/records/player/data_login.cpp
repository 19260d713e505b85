/*
 * Creates the login's record and the connection's under different owners.
 */
#include "records/player/data_login.h"

namespace game {

LoginStore& gLoginData = NewRecord<LoginStore>(Owner::Login);
ConnectionStore& gConnectionData = NewRecord<ConnectionStore>();

}  // namespace game
