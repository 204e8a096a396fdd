package app.vendaro;

import com.getcapacitor.BridgeActivity;

public class MainActivity extends BridgeActivity {}
