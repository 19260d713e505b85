/*
 * Runs the client once and exits with its outcome.
 */
#include "client.h"

// Exits with 1 if loading fails or no window opens.
int main() { return StartClient() ? 0 : 1; }
