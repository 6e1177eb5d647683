#include <iostream>
#include <vector>

#include "tools/battle/BattleProgram.h"

int main(int count, char** words) {
  std::ios::sync_with_stdio(false);
  const std::vector<std::string> arguments(words + 1, words + count);
  return kelvara::battleProgram(arguments, std::cout, std::cerr);
}
