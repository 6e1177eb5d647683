namespace kelvara {}
